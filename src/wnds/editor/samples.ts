/*
 * Registers the developers' windows as samples that can be opened by name. Most open directly; the
 * hall needs a running business around it, and the street grid gets a small window of its own.
 */
import { Loader } from '../../api/io/Loader';
import { Wnd } from '../../api/nodes/wnd/Wnd';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { Prefab } from '../../engine';
import { sample } from '../../samples';
import { E_BIZVenueType } from '../../shared/enums';
import { inBusiness } from '../business/inBusiness';
import { initBg } from '../utils/itemEffects';
import { WndEditor } from './WndEditor';
import { WndGmTool } from './WndGmTool';
import { WndPFTest } from './WndPFTest';
import { WndTestShader } from './WndTestShader';
import './GridEdit';
import './ItemZIndex';

class WndStreetGrid extends Wnd {
  override init(): void {
    WndMgr.fillScreen(this);
    initBg(this);
    // The prefab may arrive after the window was closed; then it is not added.
    Loader.loadRes('prefabs/editor/street_grid', 'prefab', (_error, prefab) => {
      if (prefab instanceof Prefab && this.isValid) this.addChild(prefab.create());
    });
  }
}

sample('editor/path finding', () => WndPFTest.open());
sample('editor/commands', () => WndGmTool.open());
// The editor throws without a venue, so it is opened from within the business.
sample('editor/hall', () => inBusiness(() => WndEditor.open(E_BIZVenueType.FightHall)));
sample('editor/street grid', () => WndStreetGrid.open());
sample('editor/glow', () => WndTestShader.open());
