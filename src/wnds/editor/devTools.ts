// What developers have beside the game. Only development builds load this module.
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { app } from '../../engine';
import { enterSteps } from '../../game/loginSteps';
import { BIZWorld } from '../business/data/BIZWorld';
import { businessHooks } from '../business/data/businessHooks';
import { WndLoginLoading } from '../login/WndLoginLoading';
import { EditorScene, EditorUtils } from '../utils/EditorUtils';
import { pages } from '../utils/pages';
import { WndEditor } from './WndEditor';
import { WndGmTool } from './WndGmTool';
import './GridEdit';
import './ItemZIndex';

pages.gmTool.bring(WndGmTool);
businessHooks.isEditorMode = EditorUtils.isEditorMode;
enterSteps.fill('WndEditor.open', () => {
  // An ordinary scene passes through this step untouched, and the login goes on as usual.
  if (!app.scene || !EditorUtils.isEditorMode()) return;
  // Ends the login here, since the editor takes the game's place.
  enterSteps.stop();
  // Must come before the window opens: WndEditor looks its venue up in this world and throws if
  // there is none.
  BIZWorld.create();
  WndMgr.close(WndLoginLoading);
  WndEditor.open(EditorScene[app.scene.name]);
});
