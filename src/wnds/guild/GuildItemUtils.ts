// How guilds look: flag, tags, level and jobs.
import { Loader } from '../../api/io/Loader';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { ApiUtils } from '../../api/utils/ApiUtils';
import { CDGuildLabel } from '../../data/excel';
import type { Color, SceneNode } from '../../engine';
import { E_GuildJob } from '../../shared/enums';
import { CEGuildLevel } from '../../shared/excel_extend';
import { copies } from '../kit/copies';
import { fill } from '../kit/fill';
import { GUILD_JOBS } from '../utils/GameDescUtils';
import { GameIconUtils } from '../utils/GameIconUtils';
import type { GuildRecommendInfo } from './GuildBase';

export type Flag = Pick<GuildRecommendInfo, 'iconShape' | 'iconImg' | 'iconColor'>;
type Rule = Pick<GuildRecommendInfo, 'isNeedApproval' | 'joinNeedLevel'>;

const JOB_COLORS: Readonly<Record<number, Color>> = {
  [E_GuildJob.President]: ApiUtils.rgba(0xf38381),
  [E_GuildJob.VicePresident]: ApiUtils.rgba(0xf3ae81),
  [E_GuildJob.Officer]: ApiUtils.rgba(0xc597e6),
  [E_GuildJob.Member]: ApiUtils.rgba(0x90c8ec),
};

export class GuildItemUtils {
  static showGuildTag(node: SceneNode, tagId: number): void {
    // A tag id without data gives an empty label on ffffff instead of an error. The colour is
    // stored as bare hex digits, so 0x is put before it: "ff8000" becomes 0xff8000.
    const { text = '', color = 'ffffff' } = CDGuildLabel.getData(tagId) ?? {};
    fill(node, { tag_label: text });
    node.color = ApiUtils.rgba(Number(`0x${color}`));
  }

  static showTags(box: SceneNode, template: SceneNode, tags: readonly number[]): void {
    // showGuildTag is handed over without its class, which works because it does not use "this".
    copies(box, template, tags, GuildItemUtils.showGuildTag);
  }

  /** For a copy of "ui/guild/flag", or of "ui/guild/banner", whose cloth has the crest's colour. */
  static showGuildFlag(node: SceneNode, shape: number, emblem: number, colour: number): void {
    fill(node, { 'cloth?': GameIconUtils.getGuildBanner(colour) });
    // The shape's picture depends on shape and colour together, the emblem's on the emblem alone.
    Loader.loadDynamicSprite(NodeUtils.need(node, 'flag'), GameIconUtils.getGuildFlagShape(shape, colour));
    Loader.loadDynamicSprite(NodeUtils.need(node, 'icon'), GameIconUtils.getGuildFlagIcon(emblem));
  }

  static showFlagOf(node: SceneNode, { iconShape, iconImg, iconColor }: Flag): void {
    GuildItemUtils.showGuildFlag(node, iconShape, iconImg, iconColor);
  }

  static showGuildJobTag(node: SceneNode, job: number): void {
    // A job without a colour leaves the node as it was, so a node used before keeps its former
    // label and colour.
    if (!JOB_COLORS[job]) return;
    fill(node, { job_label: GUILD_JOBS[job] });
    node.color = JOB_COLORS[job];
  }

  static getLevelText(exp = 0): string {
    // Without a config for this exp the guild counts as level 1.
    return `${CEGuildLevel.getConfig(exp)?.level ?? 1}级`;
  }

  static getMembersText({ exp = 0, memberCount = 0 }: Partial<GuildRecommendInfo>): string {
    // 12 members and a maxPlayer of 30 give "12/30"; without a config the second number is 0.
    return `${memberCount}/${CEGuildLevel.getConfig(exp)?.maxPlayer ?? 0}`;
  }

  /** Fills "exp_bar" and "exp_num". */
  static showExp(root: SceneNode, exp = 0): void {
    // The bar counts from zero, not from the start of the present level: exp 300 with the next
    // level at 1200 gives 0.25 and "300/1200". Without a next level the bar is full.
    const next = CEGuildLevel.getNextConfig(exp);
    fill(root, { exp_bar: next ? exp / next.exp : 1, exp_num: next ? `${exp}/${next.exp}` : '已满级' });
  }

  /** Who can join. */
  static getRuleText({ isNeedApproval, joinNeedLevel }: Rule, free: string): string {
    // Approval comes first: a level above 0 is not mentioned then. Otherwise 10 gives "10级以上", and
    // 0 gives the caller's own words.
    if (isNeedApproval) return '需要审核';
    return joinNeedLevel > 0 ? `${joinNeedLevel}级以上` : free;
  }
}
