// The online royale: the player's standing, and the connection to the room in which he plays. Each client fights its own battle;
// the room tells who is in it, how they are, and what they throw at each other.
import { IAsync } from '../../../api/event/IAsync';
import type { CallResult, MessageOf, MsgName } from '../../../api/net/services';
import { createWsClient, type WsClient } from '../../../api/net/WsClient';
import { HashMap } from '../../../api/struct/HashMap';
import { ITimer } from '../../../api/timer/ITimer';
import { MyServer } from '../../../data/MyServer';
import { E_BattleFormations, E_BattleType, E_ResId, E_ServerActivityType, E_TaskType } from '../../../shared/enums';
import { CERunReward, CERunStarLevel } from '../../../shared/excel_extend/battleMode';
import {
  type Life,
  type Outcome,
  type RoomData,
  type RoomServices,
  serviceProto_roomServer,
} from '../../../shared/protocols/serviceProto_roomServer';
import { lookUpQuietly } from '../../kit/requests';
import { asReceived } from '../../kit/rewards';
import type { OtherPlayer } from '../../utils/pages';
import { Ladder } from '../royale/Ladder';
import {
  Event_MyTimeExtreme_ConnectionLost,
  Event_MyTimeExtreme_GameOver,
  Event_MyTimeExtreme_LeaveBattle,
  Event_MyTimeExtreme_OpenBattle,
  Event_MyTimeExtreme_PlayerInfoUpdate,
  Event_MyTimeExtreme_PlayerJoin,
  Event_MyTimeExtreme_PlayerLeave,
  Event_MyTimeExtreme_RankScoreUpdate,
  Event_MyTimeExtreme_ReceiveUseItem,
  Event_MyTimeExtreme_StartBattle,
} from './roomEvents';

export const TIME_EXTREME_WORLD_PAUSE_KEY = 'wait_time_extreme_all_ready';

class TimeExtreme extends Ladder {
  readonly layouts = 'ui/time_extreme/time_extreme';
  readonly season = E_ServerActivityType.PVPChicken;
  readonly playType = E_BattleType.TimeExtreme;
  readonly formations = E_BattleFormations.TimeExtreme;
  readonly ticket = E_ResId.ChickenPVPMatch;
  readonly quest = E_TaskType.ChickenGameCount;
  readonly scoreEvent = Event_MyTimeExtreme_RankScoreUpdate;
  readonly leaveEvent = Event_MyTimeExtreme_LeaveBattle;

  wsClient: WsClient<RoomServices> | null = null;
  roomData: RoomData | null = null;
  /** By player; it is filled when the game opens. */
  readonly playerInfo = new HashMap<string, Life>();
  /** Of the room's game, once it is over for the player. */
  outcome: Outcome | null = null;
  /** When the player came into the room. */
  private enterTime = 0;
  /** What the room has said before the player was in it. */
  private early: (() => void)[] = [];

  get lineup(): readonly number[] {
    return MyServer.sdPlayer.pvpMgr.getPvpChickenHeroValues();
  }

  get myRankLevel(): number {
    return CERunStarLevel.getRankLevel(this.score);
  }

  get players(): readonly OtherPlayer[] {
    return this.roomData?.players ?? [];
  }

  override init(): void {
    super.init();
    this.disconnect();
  }

  getPlayerById(playerId: string): OtherPlayer | null {
    return this.players.find((player) => player.playerId === playerId) ?? null;
  }

  /** Null when no connection comes about. */
  async createSocket(serverUrl: string): Promise<WsClient<RoomServices> | null> {
    this.disconnect();
    if (!/^wss?:\/\//.test(serverUrl)) return null;
    const client = createWsClient(serverUrl, serviceProto_roomServer);
    this.wsClient = client;
    this.listen(client);
    return (await client.connect()).isSucc && client === this.wsClient ? client : null;
  }

  /** `entered` comes before anything that the room has said meanwhile. */
  enter(roomData: RoomData, logId: string, entered: () => void): void {
    this.roomData = roomData;
    this.roomLogId = logId;
    this.enterTime = ITimer.getServerTime();
    entered();
    for (const hear of this.early.splice(0)) hear();
  }

  /** Nothing of the room is heard afterwards. The room takes it as the player's leave. */
  disconnect(): void {
    const { wsClient } = this;
    this.wsClient = this.roomData = this.outcome = null;
    this.early = [];
    this.playerInfo.clear();
    wsClient?.disconnect();
  }

  async exitRoom(): Promise<CallResult<object>> {
    return (await this.wsClient?.callApi('ExitRoom', {})) ?? { isSucc: false, err: { message: '', type: 'ClientError' } };
  }

  /** For a game whose end the room could not tell: the server books it by itself. Null until then; no answer as long as it can't be asked. */
  async findOutcome(): Promise<Outcome | null> {
    const { enterTime, score: before } = this;
    const [last] = (await lookUpQuietly('chicken/ChickenGetLog', {}))?.logList ?? [];
    if (!last || last.createTime < enterTime) return null;
    const prize = CERunReward.getRewardConfig(before, last.rank);
    const rewards = prize ? asReceived(prize.rewardItem, prize.rewardNum) : [];
    const res = { idArr: rewards.map(([, id]) => id), numArr: rewards.map(([, , count]) => count) };
    this.resetRankLevel(last.score);
    return { rank: last.rank, score: last.score, scoreChange: last.score - before, reward: { res } };
  }

  private listen(client: WsClient<RoomServices>): void {
    const whenInRoom = (act: (room: RoomData) => void): void => {
      if (client !== this.wsClient) return;
      if (this.roomData) act(this.roomData);
      else this.early.push(() => whenInRoom(act));
    };
    const on = <K extends MsgName<RoomServices>>(name: K, hear: (message: MessageOf<RoomServices[K]>, room: RoomData) => void): void =>
      client.listenMsg(name, (message) => whenInRoom((room) => hear(message, room)));

    on('MsgUpdateRoomState', ({ roomData }, room) => Object.assign(room, roomData));
    on('MsgPlayerJoin', ({ player }, room) => {
      room.players = [...without(room, player.playerId), player];
      IAsync.dispatch(Event_MyTimeExtreme_PlayerJoin, player);
    });
    on('MsgPlayerLeave', ({ playerId }, room) => {
      room.players = without(room, playerId);
      IAsync.dispatch(Event_MyTimeExtreme_PlayerLeave, playerId);
    });
    on('MsgGameReady', (_message, { players }) => {
      for (const { playerId } of players) this.playerInfo.put(playerId, { hp: 1, maxHp: 1, isDie: false });
      IAsync.dispatch(Event_MyTimeExtreme_OpenBattle);
    });
    on('MsgGameStart', () => IAsync.dispatch(Event_MyTimeExtreme_StartBattle));
    on('MsgPlayerStates', ({ playerId, ...life }) => this.setLife(playerId, life));
    on('MsgPlayerDie', ({ playerId }) => this.setLife(playerId, { hp: 0, isDie: true }));
    on('MsgPlayerUseItem', ({ itemId, playerId, targetIdArr }) =>
      IAsync.dispatch(Event_MyTimeExtreme_ReceiveUseItem, itemId, playerId, targetIdArr),
    );
    on('MsgGameOver', (outcome) => {
      this.outcome = outcome;
      this.resetRankLevel(outcome.score);
      IAsync.dispatch(Event_MyTimeExtreme_GameOver);
    });
    client.flows.postDisconnectFlow.push(() =>
      whenInRoom(() => IAsync.dispatch(this.playerInfo.size() ? Event_MyTimeExtreme_GameOver : Event_MyTimeExtreme_ConnectionLost)),
    );
  }

  private setLife(playerId: string, change: Partial<Life>): void {
    const life = this.playerInfo.get(playerId);
    if (!life) return;
    Object.assign(life, change);
    IAsync.dispatch(Event_MyTimeExtreme_PlayerInfoUpdate, playerId);
  }
}

const without = ({ players }: RoomData, playerId: string): OtherPlayer[] => players.filter((player) => player.playerId !== playerId);

export const ShowTimeExtremeUtils = new TimeExtreme();
