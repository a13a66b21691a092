// Developers take pictures without the interface: a command of theirs brings the button that hides it and shows it again.
import { IAsync } from '../../api/event/IAsync';
import { Loader } from '../../api/io/Loader';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { assign } from '../../api/utils/assign';
import { Prefab, type SceneNode } from '../../engine';
import { E_AsyncEvent, E_BIZConfig } from '../../shared/enums';
import { GameItemUtils } from '../utils/GameItemUtils';

/** `layer` holds the button, `parts` are what it hides. */
export function loadCleanButton(layer: SceneNode, ...parts: SceneNode[]): void {
  if (!DEVELOPMENT || !E_BIZConfig.CleanScreenToggle) return;
  for (const part of parts) GameItemUtils.hideState(part);
  let isThere = false;
  IAsync.on(E_AsyncEvent.ToggleUIShow, layer, () => {
    if (isThere) return;
    isThere = true;
    Loader.loadRes('prefabs/ui/business/clean_mode', 'prefab', (_error, prefab) => {
      if (!(prefab instanceof Prefab) || !layer.isValid) return;
      const button = NodeUtils.instantiate(prefab);
      layer.addChild(assign(button, { x: layer.width / 2, y: layer.height / 2 }), 3);
      GameItemUtils.addCleanMode(button);
    });
  });
}
