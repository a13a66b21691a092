// What the player has looked at on this device, and when. Badges ask for it all the time, so it is kept in memory, too.
import { Loader } from '../../api/io/Loader';
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { TimerUtils } from '../../api/timer/TimerUtils';
import { GameDescUtils } from './GameDescUtils';

/** Texts by their whole keys, which name the player. */
const known = new Map<string, string>();

export class SeenMark {
  constructor(private readonly prefix: string) {}

  /** Empty when there is none. */
  get text(): string {
    const key = GameDescUtils.getLocalStorageKey(this.prefix);
    let text = known.get(key);
    if (text === undefined) known.set(key, (text = Loader.getLocalStorage(key) ?? ''));
    return text;
  }

  set text(text: string) {
    const key = GameDescUtils.getLocalStorageKey(this.prefix);
    known.set(key, text);
    Loader.setLocalStorage(key, text);
  }

  /** 0 when there is none. */
  get value(): number {
    return Number(this.text) || 0;
  }

  set value(value: number) {
    this.text = value ? String(value) : '';
  }

  /** The badge rests until the next day begins … */
  restToday(): void {
    this.value = today() + E_Timer.Day;
  }

  /** … or until the time that is stored. */
  get isResting(): boolean {
    return ITimer.getServerTime() < this.value;
  }

  /** Rests until this time, and after the next start of the program only until the other one. */
  restUntil(time: number, afterStart: number): void {
    const key = GameDescUtils.getLocalStorageKey(this.prefix);
    known.set(key, String(time));
    Loader.setLocalStorage(key, String(afterStart));
  }

  /** Notes the day of a visit. */
  visit(): void {
    this.value = today();
  }

  get isVisitedToday(): boolean {
    return this.value === today();
  }
}

const today = (): number => TimerUtils.getDayZeroTime(ITimer.getServerTime());

export const seenMarks = {
  // Badges that rest until the stored time
  battleEntrance: new SeenMark('battle_entrance_click_time_'),
  dungeonUniverse: new SeenMark('dungeon_universe_click_time_'),
  dailyTask: new SeenMark('Daily_Show_Red_'),
  message: new SeenMark('message_delay_red_point_'),
  lottery: new SeenMark('Lottery_Open_Show_'),
  timeTreasure: new SeenMark('time_treasure_show_'),
  relicGoods: new SeenMark('relic_goods_show_'),
  drawPointStore: new SeenMark('draw_point_store_show_'),
  drawPartyStore: new SeenMark('draw_party_store_show_'),
  arenaStore: new SeenMark('arena_store_show_'),
  fightRollStore: new SeenMark('fight_roll_store_show_'), // that store has no badge
  playerSkinSale: new SeenMark('player_skin_sale_'),
  mansionSkinSale: new SeenMark('mansion_skin_sale_'),
  challengeTopLastHalfHour: new SeenMark('ChallengeTopLastHalfHourRefresh_'),

  // Days of visits
  piggyBank: new SeenMark('PiggyBankDayOnce_'),
  achievement: new SeenMark('achievementTaskEnterTime_'),
  challengeTop: new SeenMark('ChallengeTopOpenDay_'),
  beauty: new SeenMark('npc_aml_offer_'),

  // Questions that the player wants to hear no more today
  replaceHero: new SeenMark('Replace_Hero_'),
  takeDownHero: new SeenMark('Down_Hero_'),
  sendPacket: new SeenMark('guild_send_packet_'),
  removeMember: new SeenMark('guild_remove_member_'),

  customerStore: new SeenMark('customer_store_next_show_'),
  buyDrawCoupon: new SeenMark('buy_draw_coupon_refresh_time_'),
  firstChargeLoss: new SeenMark('battle_lose_first_charge_'),
  /** The last offer that opened by itself: the next one waits. */
  sale: new SeenMark('next_sale_'),
  // Posters that the player wants to see no more today
  feastHeroPost: new SeenMark('feast_hero_post_refresh_time_'),
  feastWeaponPost: new SeenMark('feast_weapon_post_refresh_time_'),
  timeTreasurePost: new SeenMark('time_treasure_post_refresh_time_'),
  relicGoodsPost: new SeenMark('relic_goods_post_refresh_time_'),

  // Draws without their animations: 1 or 0
  skipDraw: new SeenMark('draw_card_skip_ani_'),
  skipPartyDraw: new SeenMark('draw_party_skip_ani_'),
  skipTurntable: new SeenMark('lucky_turntable_skip_ani_'),
  skipBingo: new SeenMark('game_bingo_skip_ani_'),

  /** Begin of the week whose buff was looked at. */
  arenaBuff: new SeenMark('Arena_Weekly_Buff_'),
  /** The last duel that was looked at, and the division at the last visit. */
  arenaLog: new SeenMark('arena_log_seen_'),
  arenaPlace: new SeenMark('arena_rank_level_'),
  /** Number of the lottery whose poems, or whose result, were looked at. */
  lotteryPoems: new SeenMark('check_lottery_seq_'),
  lotteryResult: new SeenMark('lottery_seq_'),
  /** The equipment that the player hunts for. */
  treasurePrize: new SeenMark('select_equipment_save_'),
  /** The numbers that were drawn, as a JSON list. */
  luckyNumbers: new SeenMark('Lucky_Result_Num_Arr_'),
  /** 1 while a bought poem was not looked at. */
  newPoem: new SeenMark('Lucky_Get_Poem_'),
  /** 1 once the game's guide was opened. */
  strategy: new SeenMark('strategy_first_show_'),
  /** 1 while a usable item is new in the backpack. */
  newUsefulItem: new SeenMark('_get_new_useful_item_'),
  /** Features that have opened, and whose buttons have not arrived yet; with commas between them. */
  arrivals: new SeenMark('features_to_arrive_'),
  /** When the looks were last leafed through. */
  playerSkins: new SeenMark('player_skin_seen_'),
  mansionSkins: new SeenMark('mansion_skin_seen_'),
};
