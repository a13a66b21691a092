// Looks that screens switch: tabs, and the interface as a whole, which developers can hide to take pictures.
import { IAsync } from '../../api/event/IAsync';
import { Loader } from '../../api/io/Loader';
import { Button } from '../../api/nodes/button/Button';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { type SceneNode, Sprite } from '../../engine';
import { E_AsyncEvent } from '../../shared/enums';
import { GameDescUtils } from './GameDescUtils';

const HIDDEN = '2';
const SHOWN = '1';
const storageKey = (): string => GameDescUtils.getLocalStorageKey('hide_ui_interface_');
const isHidden = (): boolean => Loader.getLocalStorage(storageKey()) === HIDDEN;

/** A tab has a part for each look, or one picture that changes. */
export function updateTabBtn(tab: SceneNode, isSelected: boolean): void {
  const [on, off] = ['clicked', 'unclicked'].map((name) => NodeUtils.getChildByName(tab, name));
  if (on) on.active = isSelected;
  if (off) off.active = !isSelected;
  if (!on && tab.get(Sprite)) Loader.loadDynamicSprite(tab, `images/common/btn/tab_${isSelected ? 'on' : 'off'}`);
}

/** The button hides the interface and brings it back. */
export function addCleanMode(button: SceneNode): void {
  Button.addDefaultListener(button, () => {
    const show = isHidden();
    Loader.setLocalStorage(storageKey(), show ? SHOWN : HIDDEN);
    IAsync.dispatch(E_AsyncEvent.ToggleUIShow, show);
  });
}

/** An interface that developers can hide. */
export function hideState(root: SceneNode): void {
  const show = (): void => void (root.active = !isHidden());
  IAsync.on(E_AsyncEvent.ToggleUIShow, root, show);
  if (isHidden()) show();
}
