// One game of the online royale. Robots take the seats that nobody else does: they throw items, weaken, and fall one by one.
import { MathUtils } from '../src/api/math/MathUtils';
import type { MessageOf, MsgName } from '../src/api/net/services';
import { E_Timer } from '../src/api/timer/E_Timer';
import { ITimer } from '../src/api/timer/ITimer';
import { CDMapProp } from '../src/data/excel';
import { platform } from '../src/engine';
import { E_BattleType, E_MapPropType, E_ResId, E_ServerActivityType } from '../src/shared/enums';
import { CERunBasic } from '../src/shared/excel_extend/battleMode';
import type { Life, RoomData, RoomServices } from '../src/shared/protocols/serviceProto_roomServer';
import { SDPlayer } from '../src/shared/server_data/SDPlayer';
import type { PlayerSummary } from '../src/shared/server_data/SDPlayerProfile';
import { spend } from './goods';
import type { Line } from './Line';
import { others } from './others';
import type { Role } from './Roles';
import { settleGame } from './standings';

const SEATS = 10;
/** Nobody waits longer for a player who is still loading. */
const LOADING_MS = 20 * E_Timer.Second;
/** Clients let their hearts beat every 8 s, and give a line up that does not answer for 5 s. */
const ASLEEP_MS = 20 * E_Timer.Second;
const ROBOT_HP = 1000;
/** An item strikes so many of the others, at most. */
const TARGETS = 2;
/** Battles drop an item every 15 s: so many at the start, and one more each time, are more than anybody can have found. */
const FIRST_ITEMS = 2;
const ITEM_MS = 10 * E_Timer.Second;

interface Human {
  readonly role: Role;
  readonly line: Line;
  /** His player has changed behind the game server's back. */
  readonly changed: () => void;
}

export interface Seat {
  readonly player: PlayerSummary;
  /** Null for a robot, and for whoever has got his result. */
  human: Human | null;
  /** In ms of the game. */
  robot?: { readonly diesAt: number; throwsAt: number };
  isReady?: boolean;
  /** So many have struck somebody. */
  items: number;
  /** Those whom he has called into his battle. */
  heroIds?: readonly number[];
  /** 0 while he plays. */
  rank: number;
}

enum Stage {
  Filling,
  Loading,
  Playing,
  Over,
}

const anyOf = <T>(list: readonly T[], count: number): T[] => MathUtils.getRandomList([...list], Math.min(count, list.length)) ?? [];
const items = (): number[] =>
  CDMapProp.dataMap.getKeys().filter((id) => id >= E_MapPropType.TimeExtremeStart && id <= E_MapPropType.TimeExtremeEnd);

export class Room {
  readonly id = crypto.randomUUID();
  private readonly startMatchTime = ITimer.getServerTime();
  private seats: Seat[] = [];
  private stage = Stage.Filling;
  private playedMs = 0;

  constructor(private readonly levelId: number) {}

  get isFilling(): boolean {
    return this.stage === Stage.Filling && this.seats.length < SEATS;
  }

  get data(): RoomData {
    return { players: this.seats.map(({ player }) => player), startMatchTime: this.startMatchTime, levelId: this.levelId };
  }

  has(playerId: string): boolean {
    return this.seats.some(({ player }) => player.playerId === playerId);
  }

  private get playing(): Seat[] {
    return this.seats.filter(({ rank }) => !rank);
  }

  private tell<K extends MsgName<RoomServices>>(name: K, message: MessageOf<RoomServices[K]>): void {
    for (const { human } of this.seats) human?.line.pushMessage(name, message);
  }

  // ---- before the game ----

  join(human: Human): Seat {
    if (!this.seats.length) this.awaitRobot();
    return this.seat(SDPlayer.playerDataToPlayerInfo(human.role.player, E_BattleType.TimeExtreme), human);
  }

  private seat(player: PlayerSummary, human: Human | null): Seat {
    const seat = { player, human, items: 0, rank: 0 };
    this.tell('MsgPlayerJoin', { player });
    this.seats.push(seat);
    return seat;
  }

  private seatRobot(): void {
    const strangers = others().filter(({ playerId }) => !this.has(playerId));
    const [robot] = anyOf(strangers, 1);
    this.seat(SDPlayer.playerDataToPlayerInfo(robot), null);
  }

  private awaitRobot(): void {
    platform.after(MathUtils.random(400, 1000), () => {
      if (!this.isFilling) this.open();
      else {
        this.seatRobot();
        this.awaitRobot();
      }
    });
  }

  /** Matching is over: robots take the seats that are left. */
  open(): void {
    if (this.stage !== Stage.Filling) return;
    while (this.isFilling) this.seatRobot();
    this.stage = Stage.Loading;
    for (const { human } of this.seats) {
      if (!human) continue;
      spend(human.role.player, [E_ResId.ChickenPVPMatch], [1]);
      human.changed();
    }
    const lives = CERunBasic.bigLevel.get(this.levelId)?.robotDiedTime ?? [];
    const robots = this.seats.filter(({ human }) => !human);
    for (const [i, seat] of anyOf(robots, SEATS).entries())
      seat.robot = { diesAt: (lives[i] ?? lives.at(-1) ?? 1) * E_Timer.Second, throwsAt: this.pauseOfRobot() };
    this.tell('MsgUpdateRoomState', { roomData: this.data });
    this.tell('MsgGameReady', {});
    platform.after(LOADING_MS, () => this.start());
  }

  reportReady(seat: Seat): void {
    seat.isReady = true;
    // The others have not waited for him.
    if (this.stage === Stage.Playing) seat.human?.line.pushMessage('MsgGameStart', {});
    else this.startIfReady();
  }

  private startIfReady(): void {
    if (this.playing.every(({ human, isReady }) => !human || isReady)) this.start();
  }

  private start(): void {
    if (this.stage !== Stage.Loading) return;
    this.stage = Stage.Playing;
    this.tell('MsgGameStart', {});
    this.awaitSecond();
  }

  // ---- the game ----

  private pauseOfRobot(): number {
    const [least = E_Timer.Minute, most = least] = CERunBasic.bigLevel.get(this.levelId)?.robotSkillCd ?? [];
    return MathUtils.random(least, most);
  }

  private awaitSecond(): void {
    platform.after(E_Timer.Second, () => {
      this.playedMs += E_Timer.Second;
      // Whoever sleeps would outlast those who fight.
      for (const { human } of this.seats) if (human && human.line.silence > ASLEEP_MS) human.line.hangUp();
      for (const seat of this.playing) this.playRobot(seat);
      if (this.stage === Stage.Playing) this.awaitSecond();
    });
  }

  private playRobot(seat: Seat): void {
    const { robot } = seat;
    if (!robot) return;
    const hp = Math.max(0, Math.ceil(ROBOT_HP * (1 - this.playedMs / robot.diesAt)));
    this.setLife(seat, { hp, maxHp: ROBOT_HP, isDie: hp === 0 });
    if (this.playedMs < robot.throwsAt) return;
    robot.throwsAt += this.pauseOfRobot();
    this.useItem(seat, anyOf(items(), 1)[0]);
  }

  setLife(seat: Seat, { hp, maxHp, isDie }: Life): void {
    if (seat.rank || this.stage === Stage.Filling || this.stage === Stage.Over) return;
    if (isDie) this.fall(seat);
    else this.tell('MsgPlayerStates', { playerId: seat.player.playerId, hp, maxHp, isDie });
  }

  /** False for what is no item of the royale. */
  useItem(user: Seat, itemId: number): boolean {
    if (!items().includes(itemId)) return false;
    if (user.rank || this.stage !== Stage.Playing) return true;
    if (!user.robot && user.items >= FIRST_ITEMS + Math.floor(this.playedMs / ITEM_MS)) return true;
    user.items++;
    const rivals = this.playing.filter((seat) => seat !== user);
    const targets = anyOf(rivals, MathUtils.random(1, TARGETS));
    this.tell('MsgPlayerUseItem', { itemId, playerId: user.player.playerId, targetIdArr: targets.map(({ player }) => player.playerId) });
    return true;
  }

  /** He takes the worst place that is left. */
  private fall(seat: Seat): void {
    seat.rank = this.freeRanks().at(-1) ?? SEATS;
    this.tell('MsgPlayerDie', { playerId: seat.player.playerId });
    this.endIfDecided();
  }

  private freeRanks(): number[] {
    return this.seats.map((_, i) => i + 1).filter((rank) => !this.seats.some((seat) => seat.rank === rank));
  }

  /** Nobody has won before the first one falls. Where only people play, the first to go may be a winner. */
  private get isUndecided(): boolean {
    const [first = 0] = CERunBasic.bigLevel.get(this.levelId)?.robotDiedTime ?? [];
    const hasRobots = this.seats.some(({ robot }) => robot);
    return this.playedMs < first * E_Timer.Second || (hasRobots && this.seats.every(({ rank }) => !rank));
  }

  /** His own battle has ended. Who has not fallen has won it, and takes the best place that is left. */
  exit(seat: Seat): void {
    if (this.stage !== Stage.Playing && !seat.rank) return;
    if (!seat.rank && this.isUndecided) this.fall(seat);
    seat.rank ||= this.freeRanks()[0];
    this.settle(seat);
    this.endIfDecided();
  }

  /** His connection has ended. */
  leave(seat: Seat): void {
    if (this.stage === Stage.Filling) {
      this.seats = this.seats.filter((one) => one !== seat);
      this.tell('MsgPlayerLeave', { playerId: seat.player.playerId });
    } else {
      if (!seat.rank) this.fall(seat);
      this.settle(seat);
      this.startIfReady();
    }
    this.endIfDecided();
  }

  private endIfDecided(): void {
    const { playing, seats } = this;
    const isDecided = this.stage !== Stage.Filling && playing.length <= 1;
    if (!isDecided && seats.some(({ human }) => human)) return;
    this.stage = Stage.Over;
    for (const seat of playing) seat.rank = this.freeRanks()[0];
    for (const seat of seats) this.settle(seat);
  }

  private settle(seat: Seat): void {
    const { human, player, rank, heroIds } = seat;
    if (!human) return;
    seat.human = null;
    const heroArr = player.heroArr.filter(({ heroId }) => heroIds?.includes(heroId) ?? true);
    const outcome = settleGame(human.role, E_ServerActivityType.PVPChicken, { rank, killCount: 0, heroArr });
    human.changed();
    human.line.pushMessage('MsgGameOver', outcome);
  }
}
