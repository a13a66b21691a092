// The challenge of the boss who ends a stage: the player sees whom he meets, pays with energy, and fights behind a curtain.
import { ISync } from '../../api/event/ISync';
import { CDEnergyExpend } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { Chapter } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { E_BattleType, E_LevelType } from '../../shared/enums';
import { SDChapter } from '../../shared/server_data/SDChapter';
import { BDRecord } from '../battle/data/BDRecord';
import { WndBattle } from '../battle/ui/WndBattle';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { ask } from '../kit/requests';
import { WndTrans } from '../login/WndTrans';
import { NEW_GUIDE_CONTENT_EVENT } from '../new_guide/guideEvents';
import { guideNode } from '../new_guide/guideNodes';
import { WndBattleWanted } from './WndBattleWanted';

/**
 * Leads from the button to the fight. `showFightButton` draws the button and redraws it when the
 * chapter changes; a tap opens the window with the boss, which gets `payAndFight` as its callback.
 * Only a successful payment leads on to the battle.
 */
const { NormalLevel } = E_LevelType;
const [SMALL_BOSS, BOSS] = [1, 2];

/**
 * For display only: the request to pay sends the level type, not this sum. Without a table row it
 * is 0.
 */
export const fightCost = (): number => CDEnergyExpend.getData(NormalLevel)?.expend ?? 0;

export function showFightButton(button: SceneNode): void {
  const told = guideNode('enter_boss_battle', button);
  const fight = (): void => {
    told();
    gotoFightBoss();
  };
  const draw = (): void => {
    // Kind 2 shows the boss icon, kind 1 the other one. A missing stage counts as 0, which shows
    // neither.
    const kind = SDChapter.getChapterConfig(MyServer.sdPlayer, 1)?.gotoBossType ?? 0;
    fill(button, {
      '': [kind > 0, fight],
      fight_boss_icon: kind === BOSS,
      fight_jy_icon: kind === SMALL_BOSS,
      energy_cost_show: `${fightCost()}`,
    });
  };
  follow(button, draw, Chapter.TOTAL_EVENT_ID);
}

function gotoFightBoss(): void {
  // Looked up again at the tap; without a stage nothing opens.
  const stage = SDChapter.getChapterConfig(MyServer.sdPlayer, 1);
  if (stage) WndBattleWanted.open(stage, payAndFight);
}

async function payAndFight(): Promise<void> {
  const isPaid = !!(await ask('battle/energy/UseEnergy', { levelType: NormalLevel }));
  if (isPaid) {
    // Whatever was saved, the fight begins anew.
    BDRecord.clearBossBattleRecord(E_BattleType.Chapter);
    WndTrans.open((lift) => WndBattle.open(null, lift), '踢馆赛');
  }
  // Sent after a failed payment too, as the lesson waiting for it goes on with true and leaves
  // with false.
  ISync.dispatch(NEW_GUIDE_CONTENT_EVENT, 'enter_boss_battle_result', isPaid);
}
