// The wanted poster of the boss whom the player is about to challenge.
import { Ani } from '../../api/nodes/ani/Ani';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { StringUtils } from '../../api/utils/StringUtils';
import { type CDChapterAuto, CDChapterShowConfig, CDMonster } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { E_AsyncEvent, E_LevelType, E_ResId, E_TaskType } from '../../shared/enums';
import { CEBossReward, CEChapterBoss, CESmallBossChapter } from '../../shared/excel_extend/chapter';
import { showNeed } from '../kit/amounts';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { rewardsOf, showRewards } from '../kit/rewards';
import { guideNode, weakNode } from '../new_guide/guideNodes';
import { QuickForwardUIUtils } from './QuickForwardUIUtils';

/** At most, or he would stand on his own name. */
const BOSS_HEIGHT = 310;

export class WndBattleWanted extends PrefabUIWnd {
  /** Calls back when the player accepts. */
  override init(stage: CDChapterAuto, accepted: () => unknown): void {
    // The arguments travel in the closure, since the nodes that show fills exist only after the
    // prefab has loaded.
    this.loadUIPrefab('ui/battle/battle_wanted', () => this.show(stage, accepted));
  }

  private show({ id, chapterId, level }: CDChapterAuto, accepted: () => unknown): void {
    closable(this);
    const monsters = CEChapterBoss.chapterMonsterMap.get(chapterId)?.get(level) ?? [];
    // The last monster of the level is taken as the boss. With an empty list the index is -1,
    // which gives undefined, and the name falls back.
    const boss = CDMonster.getData(monsters[monsters.length - 1]);
    const row = CEBossReward.chapters.get(chapterId)?.get(level);
    const told = guideNode('battle_sure_to_fight_boss', this.need('btn_sure'));
    weakNode(this.need('btn_sure'), [E_TaskType.PassBossLevel]);
    const { power } = MyServer.sdPlayer.playerInfo;
    // The power needed for the last small stage counts for the whole level. A missing value
    // becomes 0, which hides the advice below.
    const advised = CESmallBossChapter.chapter.get(id)?.getValues().at(-1)?.passNeedPower ?? 0;
    showNeed(this.need('power'), power, advised, StringUtils.getBigNumberShow(power));
    fill(this, {
      stage: `${CDChapterShowConfig.getData(chapterId)?.name ?? '神秘'} 第${level}关`,
      boss_name: boss?.name ?? '神秘首领',
      advised: advised > 0 ? `（推荐${StringUtils.getBigNumberShow(advised)}）` : '',
      // The poster closes before the callback runs, so whatever that opens does not meet it on the
      // screen.
      btn_sure: () => {
        told();
        this.close();
        accepted();
      },
    });
    const figure = this.need('figure');
    const stand = (ani: Ani | null): void => {
      if (!ani) return;
      // Shrinks, but never enlarges: at a scale of 1, a boss 620 high gets 310 / 620 = 0.5, while
      // for one 200 high 1.55 loses against 1.
      figure.scale = Math.min(figure.scale, BOSS_HEIGHT / ani.height);
      figure.addChild(ani);
    };
    if (boss) Ani.createAsync(`monster/${boss.id}`, `${boss.id}`, stand, figure);
    showRewards(this.need('reward_list'), row ? rewardsOf(row.reward, row.rewardNum) : []);
    const price = QuickForwardUIUtils.energyCost(E_LevelType.NormalLevel);
    const cost = this.need('cost');
    // The price is fixed while the poster is up; the player's energy is read again whenever his
    // resources change.
    follow(cost, () => showNeed(cost, MyServer.sdPlayer.getRes(E_ResId.Energy), price), E_AsyncEvent.PlayerResUpdate);
  }
}
