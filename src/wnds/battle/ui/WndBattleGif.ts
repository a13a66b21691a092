// A weapon or a hero at work, in a small battle that never ends.
import { AudioMgr } from '../../../api/audio/AudioMgr';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { ITimer } from '../../../api/timer/ITimer';
import { assign } from '../../../api/utils/assign';
import { MyServer } from '../../../data/MyServer';
import { BattleRecordParam } from '../../../data/struct';
import { E_BattleMode, E_BattleType } from '../../../shared/enums';
import { CEChapterBoss } from '../../../shared/excel_extend/chapter';
import { BattleLayer } from '../layers/BattleLayer';

const MAP = 1002;
/** A tap that comes sooner was not meant for it. */
const OPEN_MS = 2000;

export class WndBattleGif extends PrefabUIWnd {
  private readonly param = BattleRecordParam.create();

  /** One of them is 0. */
  override init(gifWeaponId: number, gifHeroId: number): void {
    const { chapterId } = MyServer.sdPlayer.chapter;
    // Only the last level of a chapter has crowds to strike at.
    const bossLevel = Math.max(...(CEChapterBoss.chapters.get(chapterId)?.getKeys() ?? []));
    assign(this.param, { chapterId, bossLevel, playType: E_BattleType.Gif, gifWeaponId, gifHeroId, battleMapId: MAP });
    assign(this.param, { unCareTalentSelectSkill: true, unCareFirstPaySelectSkill: true });
    this.loadUIPrefab('ui/battle/wnd_battle_gif');
  }

  override initPrefabUI(): void {
    const layer = new BattleLayer(E_BattleMode.Boss, this.param);
    this.need('battle_mask').addChild(layer, 1);
    if (layer.world.bossBattle) layer.world.bossBattle.skipDialogDone = true;
    AudioMgr.pushMusic('WndBattleGif', 'BGM_battle');
    ITimer.once(OPEN_MS, this, () => {
      this.need('close_tip').active = true;
      NodeUtils.touchNodesOutside([this.need('main_box')], this);
    });
  }

  override destroy(): boolean {
    if (this.destroyed) return false;
    AudioMgr.popMusic('WndBattleGif');
    const done = super.destroy();
    this.param.destroy();
    return done;
  }
}
