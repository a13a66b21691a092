// The tower: three stages on each floor, each for other heroes. The next floor opens when their rewards are taken.

import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { CDExerciseBasic } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { ChallengeLog, ChallengeMgr } from '../../data/struct';
import { animate, type SceneNode } from '../../engine';
import { E_BattleType, E_RedPointType, E_TaskType } from '../../shared/enums';
import { CEExerciseBasic } from '../../shared/excel_extend/battleMode';
import { CEExerciseChapter } from '../../shared/excel_extend/chapter';
import { SDTower } from '../../shared/server_data/SDTower';
import { showMonster } from '../battle/modes/boxes';
import { offerSavedBattle } from '../battle/modes/launch';
import { WndBattle } from '../battle/ui/WndBattle';
import { blink } from '../kit/claims';
import { copies } from '../kit/copies';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { float } from '../kit/motions';
import { claim } from '../kit/requests';
import { rewardsIn, showRewards } from '../kit/rewards';
import { GuideWeak } from '../new_guide/GuideWeak';
import { guideNode, unname, weakNode } from '../new_guide/guideNodes';
import { RedPointUtils } from '../utils/RedPointUtils';
import { showBuffs } from './stageBuffs';
import { showNeeds } from './stageNeeds';
import { WndDungeonPlayInfo } from './WndDungeonPlayInfo';
import { WndDungeonSelectHero } from './WndDungeonSelectHero';
import { WndDungeonUniverseRank } from './WndDungeonUniverseRank';
import { WndDungeonUniverseReward } from './WndDungeonUniverseReward';

const BOSS_MAX_HEIGHT = 90;
const MONSTER_MAX_HEIGHT = 60;
const MOST_MONSTERS = 3;
/**
 * Both the length of a puff's animation and the interval between puffs, so one is about gone when
 * the next appears. Changing it keeps the two in step.
 */
const PUFF_S = 2;

/**
 * Read afresh at each use, so drawing after an update sees the current record.
 */
const record = (): ChallengeMgr => MyServer.sdPlayer.battleMgr.challengeMgr;

/**
 * The window sets up its buttons and the plane, while the stage list lives in initSelectBox, which
 * draws itself again when the records change. Choosing heroes, ranking, rewards and help open as
 * windows of their own.
 */
export class WndDungeonUniverse extends PrefabUIWnd {
  override fullScreen = true;

  override init(): void {
    this.loadUIPrefab('ui/dungeon/dungeon_universe');
  }

  override initPrefabUI(root: SceneNode): void {
    const left = guideNode('leave_tower_battle', this.need('btn_back'));
    fill(root, {
      // The guide is told before the window closes.
      btn_back: () => {
        left();
        this.close();
      },
      btn_rank: () => WndDungeonUniverseRank.open(),
      btn_reward: () => WndDungeonUniverseReward.open(),
      btn_more: () => WndDungeonPlayInfo.open(),
    });
    RedPointUtils.setRedPoint(this.need('btn_reward'), [[E_RedPointType.DungeonUniverseAchieveReward]]);
    this.airPlaneEffect();
    initSelectBox(this.need('select_box'));
    // A saved battle counts only if its stage belongs to the floor the player is on and has not
    // been passed. On floor 5, a save from floor 4 does not count, nor does one for a floor 5
    // stage that already has a passTime. An unknown stage id gives undefined and fails as well.
    const canCount = (id: number): boolean =>
      CDExerciseBasic.getData(id)?.chapterId === record().level && !record().getChallengePassLog(id)?.passTime;
    offerSavedBattle(E_BattleType.Tower, canCount, (param, lift) => WndBattle.open(param, lift));
  }

  /**
   * The plane and its light float with the same values, so they move together, while the light
   * also blinks.
   */
  private airPlaneEffect(): void {
    const [plane, light, gas] = ['air_plane', 'air_plane_light', 'air_plane_gas'].map((name) => this.need(name));
    blink(light, true);
    float(plane, 10, 1);
    float(light, 10, 1);
    // Under a battle nothing moves, and the puffs would pile up.
    const puff = (): void => {
      if (!this.activeInHierarchy) return;
      // gas serves as the template: each puff is a copy, switched on in its own right, that moves
      // 100 to the side, shrinks and fades out. The last step destroys it, otherwise copies would
      // gather under the parent.
      const cloud = NodeUtils.instantiate(gas);
      cloud.active = true;
      gas.parent?.addChild(cloud, -1);
      animate(cloud, [{ by: { x: 100, scale: -0.8, opacity: -255 }, in: PUFF_S }, () => cloud.destroy()]);
    };
    ITimer.loop(PUFF_S * E_Timer.Second, gas, puff);
    // The loop first fires after a full interval, so one puff is sent off at once.
    puff();
  }
}

function initSelectBox(box: SceneNode): void {
  const draw = (): void => {
    const { exerciseMap } = CEExerciseBasic;
    // Level 0 counts as floor 1, and a level beyond the table stays on the last floor: if the last
    // key is 50, level 51 still shows floor 50. With an empty table the floor is 1 and the stage
    // list is empty.
    const floor = Math.min(record().level || 1, exerciseMap.getKeys().at(-1) ?? 1);
    const stages = exerciseMap.get(floor)?.getValues() ?? [];
    // Looked up once for each drawing and shared by all cells, so they agree on which stage is
    // next.
    const next = SDTower.getNextStage(MyServer.sdPlayer);
    fill(box, { progress_text: `第${floor}层` });
    copies(NodeUtils.need(box, 'info_list'), NodeUtils.need(box, 'stage_item'), stages, (cell, stage) => showStage(cell, stage, next));
  };
  // A passed stage or a taken reward changes these records, and the whole box is then drawn again,
  // floor number included.
  follow(box, draw, ChallengeMgr, ChallengeLog);
}

/** Lessons and quests lead to the stage that is next, and behind the last one to the rewards: with them the floor counts. */
function showStage(cell: SceneNode, stage: CDExerciseBasic, next: CDExerciseBasic | undefined): void {
  const { id, title } = stage;
  // Compares the objects themselves, so it relies on getNextStage returning the same row that
  // exerciseMap holds, not a copy.
  const isNext = stage === next;
  // A stage without a log counts as neither passed nor rewarded, as both times fall back to 0.
  const { passTime = 0, recvTime = 0 } = record().getChallengePassLog(id) ?? {};
  const [challenge, receive] = ['btn_challenge', 'btn_receive'].map((name) => NodeUtils.need(cell, name));
  // Old guide names are cleared before new ones are given below; the other order would remove the
  // new ones.
  unname(cell);
  const toldChallenge = isNext ? guideNode('enter_tower_battle_sel_hero', challenge) : null;
  const toldReceive = guideNode('receive_tower_battle_reward', receive);
  // While a stage is next, the weak guide points at its challenge. With no next stage it moves to
  // the receive buttons of stages whose reward has not been taken.
  if (isNext) weakNode(challenge, [E_TaskType.ChallengeLevelCount]);
  else if (!next && !recvTime) weakNode(receive, [E_TaskType.ChallengeLevelCount]);
  const choose = (): void => {
    GuideWeak.giveUp();
    WndDungeonSelectHero.open(stage);
    toldChallenge?.();
  };
  const take = (): void => {
    claim('battle/challenge/RecvChallengeReward', { levelId: id });
    toldReceive();
  };
  // The two times give three states. No passTime shows the challenge, a passTime without recvTime
  // shows the receive button, and a recvTime shows the reward as complete.
  fill(cell, {
    title,
    finished: passTime > 0,
    btn_challenge: [!passTime, choose],
    btn_receive: [passTime > 0 && !recvTime, take],
    rw_complete: recvTime > 0,
  });
  // The stage id narrows the red point to this stage, so each receive button has its own.
  RedPointUtils.setRedPoint(receive, [[E_RedPointType.DungeonUniverseCanReceiveReward, id]]);
  showRewards(NodeUtils.need(cell, 'reward_list'), rewardsIn(stage), { scale: 0.62 });
  showBuffs(NodeUtils.need(cell, 'buff_info'), stage);
  // showNeeds draws the needs and its result decides whether the box is shown.
  fill(cell, { need_box: showNeeds(NodeUtils.need(cell, 'need_box'), stage) });
  showMonsters(cell, stage);
}

/** The boss comes last. */
function showMonsters(cell: SceneNode, { chapterId, bossLevel }: CDExerciseBasic): void {
  // A chapter or level missing from the table gives no waves, and so neither boss nor monsters.
  const waves = CEExerciseChapter.chapters.get(chapterId)?.get(bossLevel)?.getValues() ?? [];
  // Gathers the ids of all waves, each once and in order of first appearance, without empty slots.
  // Waves (5, 6, 0) and (5, 7, 9) give 5, 6, 7, 9: the boss is 9 and the list shows 5, 6 and 7.
  const monsters = [...new Set(waves.flatMap(({ monster1, monster2, monster3 }) => [monster1, monster2, monster3]))].filter(Boolean);
  // pop also takes the boss out of the array, so it is not shown a second time among the monsters
  // below.
  const boss = monsters.pop();
  if (boss) showMonster(NodeUtils.need(cell, 'boss_spr'), boss, BOSS_MAX_HEIGHT);
  copies(NodeUtils.need(cell, 'monster_list'), NodeUtils.need(cell, 'monster_item'), monsters.slice(0, MOST_MONSTERS), (item, id) =>
    showMonster(NodeUtils.need(item, 'monster_spr'), id, MONSTER_MAX_HEIGHT),
  );
}
