// Tells the game server how a battle has ended. Only some kinds of battles count.
import { IAsync } from '../../../api/event/IAsync';
import { type CallResult, isAnswered } from '../../../api/net/services';
import { SuspendTip } from '../../../api/nodes/wnd/SuspendTip';
import { ITimer } from '../../../api/timer/ITimer';
import { ApiUtils } from '../../../api/utils/ApiUtils';
import { CDTimeSpaceBasic } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import type { BattleRecordParam } from '../../../data/struct';
import type { SBDWorld } from '../../../data/struct_battle';
import { E_AsyncEvent, E_BattleConfig, E_BattleType } from '../../../shared/enums';
import type { GameApi, GameRequest } from '../../../shared/protocols/serviceProto_gameServer';
import { BDRecord } from '../data/BDRecord';
import { BDWorld } from '../data/BDWorld';
import { BDSelectSkill } from '../data/skill/BDSelectSkill';

type Reply = CallResult<object>;
/** Prepares the report as the battle stands now; what comes back sends it, again if need be. */
type Report = (world: SBDWorld, param: BattleRecordParam, won: boolean) => () => Promise<Reply>;

const TRIES = 4;
const RETRY_MS = 200;
const { Chapter, Tower, TimeExtreme, Dominator, TimeSpaceRelics, BgHangup } = E_BattleType;

const to =
  <K extends GameApi>(name: K, request: GameRequest<K>) =>
  (): Promise<Reply> =>
    MyServer.deliver(name, request, { isKept: true });

/** By E_BattleType. Modes with a server of their own add theirs. */
export const battleReports: Record<number, Report | undefined> = {
  [Chapter](world, { chapterId, bossLevel }, won) {
    const heroIdArr = BDWorld.getSelfHeroIdList(world);
    const skillIdArr = BDSelectSkill.getSkillIdList(world);
    const kills = { skillMonsterCount: world.monsterMgr.killMonsterCount, skillBossCount: Number(won) };
    return to('battle/PassBossLevel', { chapterId, bossLevel, isPass: won, heroIdArr, skillIdArr, ...kills });
  },
  /** Only wins are reported: nothing in it tells them from losses. */
  [Tower](world, { battleConfigId: levelId, canSelectHero }) {
    const heroIdArr = [...canSelectHero];
    const skillIdArr = BDSelectSkill.getSkillIdList(world);
    const skillMonsterCount = world.monsterMgr.killMonsterCount;
    return to('battle/challenge/PassChallengeLevel', { levelId, heroIdArr, skillIdArr, skillMonsterCount });
  },
  [Dominator](world, { battleConfigId: levelId }, won) {
    const living = world.monsterMgr.bossMonster?.living;
    const damage = living ? living.maxHpV - living.hp : 0;
    const share = won ? 1 : damage / (living?.maxHpV || 1);
    const damagePercent = Math.floor(share * E_BattleConfig.PERCENT_BASE);
    return to('battle/energy_challenge/EnergyPassChallengeLevel', { levelId, isPass: won, damage, damagePercent });
  },
  [TimeSpaceRelics](_world, { configId }, won) {
    const level = CDTimeSpaceBasic.getData(configId)?.level ?? 0;
    return to('battle/time_space_relics/TimeSpaceRelicsPassChallengeLevel', { level, isPass: won });
  },
  [BgHangup]: () => to('battle/PassAutoLevel', {}),
};

/** Without a third argument there was no server to tell. True as the answer to a failure keeps the toast away. */
type Done = (ok: boolean, reply: object | null, won?: boolean) => unknown;

export const BattleFightBossResult = {
  reqFightBossResult(world: SBDWorld, done: Done | null, won: boolean, skipped: boolean): void {
    const { param } = world.bossBattle ?? {};
    if (!param) return;
    // The record may serve another battle when the answer comes.
    const { uniqId } = world;
    const { playType } = param;
    if (MyServer.UnUseServer) {
      BDRecord.clearBossBattleRecord(playType);
      done?.(true, null);
      return;
    }
    const report = battleReports[playType]?.(world, param, won);
    if (!report) {
      ApiUtils.logError(`不应进入战斗报告的类型：${playType}`);
      return;
    }
    // From now on the deed stands for the battle, on the device, too.
    if (MyServer.knowsDeeds) BDRecord.clearBossBattleRecord(playType);
    const { token } = MyServer;
    const attempt = async (tries: number): Promise<void> => {
      const reply = await report();
      // The next login hears how it went.
      if (token !== MyServer.token) return;
      const isHeard = isAnswered(reply);
      console.log(`战斗 ${playType} 上报${reply.isSucc ? '成功' : '失败'} :: ${tries - 1}`);
      if (isHeard) BDRecord.clearBossBattleRecord(playType);
      if (reply.isSucc) {
        IAsync.dispatch(E_AsyncEvent.BossBattleUpLoadResult, true, reply.res, skipped, won, uniqId);
        done?.(true, reply.res, won);
        return;
      }
      // A deed was repeated already. And the idle battle's request says nothing of the level: if only its answer was lost, a second
      // one would pass the next one, too.
      const mayRepeat = playType === TimeExtreme || (!MyServer.knowsDeeds && playType !== BgHangup);
      if (!isHeard && mayRepeat && tries < TRIES && world.isSame(uniqId)) {
        ITimer.once(RETRY_MS, world, () => attempt(tries + 1));
        return;
      }
      IAsync.dispatch(E_AsyncEvent.BossBattleUpLoadResult, false, null, skipped, won, uniqId);
      if (done?.(false, null, won) !== true && !isHeard) SuspendTip.add('数据上报未成功，请检测网络！');
    };
    attempt(1);
  },
};
