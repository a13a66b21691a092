import { type Asset, Component, registerComponent } from '../engine';

/** Names the manifest that the app was packed with. It stands on the first scene's canvas. */
export class HotUpdateComponent extends Component {
  static override settings = { hotUpdateUrl: 'asset' } as const;

  hotUpdateUrl: Asset | null = null;
}

registerComponent('HotUpdateComponent', HotUpdateComponent);
