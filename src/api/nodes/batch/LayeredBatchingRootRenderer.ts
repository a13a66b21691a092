// For the root of a repeated structure, such as the content of a list: all backgrounds are drawn, then all icons, then all
// labels, so that like parts share their batches. The cells must not overlap.
import { registerComponent, Sprite } from '../../../engine';

/** Off, such roots are plain sprites. */
export const BATCH_USE_IN_NATIVE = true;

export class LayeredBatchingRootRenderer extends Sprite {
  override inLayers = BATCH_USE_IN_NATIVE;
}

registerComponent('LayeredBatchingRootRenderer', LayeredBatchingRootRenderer, { main: 'frame' });
