/** What a guild's members may do, what the merchant asks for, and when the tasks start anew. */
import { ITimer } from '../../api/timer/ITimer';
import { TimerUtils } from '../../api/timer/TimerUtils';
import type { CDGuildMerchant } from '../../data/excel';
import type { Player } from '../../data/struct';
import { E_GuildJob } from '../enums';
import { CEGuildLevel } from '../excel_extend/guild';
import { GuildConstant } from './SDConstant';

const { President, VicePresident, Officer, Member } = E_GuildJob;

export class SDGuild {
  /** Agrees to applications and refuses them. */
  static canReview(job: E_GuildJob): boolean {
    return job <= Officer;
  }

  /** Changes what the guild says of itself, and its members. */
  static canManage(job: E_GuildJob): boolean {
    return job <= VicePresident;
  }

  static canRemove(job: E_GuildJob, target: E_GuildJob): boolean {
    return SDGuild.canManage(job) && target > job;
  }

  /** Jobs below one's own; the president may hand over his. */
  static canAppoint(job: E_GuildJob, target: E_GuildJob, wanted: E_GuildJob): boolean {
    const isBelow = wanted > job && wanted <= Member;
    return SDGuild.canRemove(job, target) && wanted !== target && (isBelow || (job === President && wanted === President));
  }

  /** How long somebody who has left a guild has to wait for another one. */
  static getRejoinWait({ guildMgr: { exitTime } }: Player): number {
    return exitTime ? Math.max(exitTime + GuildConstant.ReJoinTimeLimit - ITimer.getServerTime(), 0) : 0;
  }

  static isFull(exp: number, members: number): boolean {
    return members >= (CEGuildLevel.getConfig(exp)?.maxPlayer ?? 0);
  }

  /** Whether a post is taken by as many as the guild's level allows. */
  static isPostFull(exp: number, job: E_GuildJob, members: readonly { readonly job: number }[]): boolean {
    return members.filter((member) => member.job === job).length >= SDGuild.getPosts(exp, job);
  }

  static getPosts(exp: number, job: E_GuildJob): number {
    const { vicePresident = 0, officer = 0 } = CEGuildLevel.getConfig(exp) ?? {};
    return job === VicePresident ? vicePresident : job === Officer ? officer : Infinity;
  }

  /** From his arrival to the end of his stay, both included. */
  static isMerchantThere(arrival: number): boolean {
    const since = ITimer.getServerTime() - arrival;
    return arrival > 0 && since >= 0 && since <= GuildConstant.GoodsDuration;
  }

  /** The price after so many bargains. */
  static getMerchantPrice({ highPrice, lowPrice, cutPrice }: CDGuildMerchant, bargains: number): number {
    return Math.max(
      cutPrice.slice(0, bargains).reduce((price, cut) => price - cut, highPrice),
      lowPrice,
    );
  }

  static isNeedUpdateDailyTask({ guildMgr }: Player): boolean {
    return !!guildMgr.guildId && isOver(TimerUtils.getDayZeroTime, guildMgr.dailyTaskUpdateTime);
  }

  static isNeedUpdateWeeklyTask({ guildMgr }: Player): boolean {
    return !!guildMgr.guildId && isOver(TimerUtils.getWeekZeroTime, guildMgr.weeklyTaskUpdateTime);
  }
}

const isOver = (beginning: (ms: number) => number, time: number): boolean => beginning(ITimer.getServerTime()) > beginning(time);
