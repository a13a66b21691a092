// The owner works on himself in the shops: what a stroll brings, and what follows it.
import { MathUtils } from '../../src/api/math/MathUtils';
import { CDBlockBuilding, CDTalkEvent, CDTalkReward } from '../../src/data/excel';
import type { Player } from '../../src/data/struct';
import {
  E_BIZPlayerCultivationExtraTaskType,
  E_MessageType,
  E_MsgCode,
  E_ResBuyMethod,
  E_ResId,
  E_RewardType,
  E_TaskType,
} from '../../src/shared/enums';
import { CETalkEvent } from '../../src/shared/excel_extend/talk';
import { SDPlayer } from '../../src/shared/server_data/SDPlayer';
import { SDStreet } from '../../src/shared/server_data/SDStreet';
import { countDeed } from '../deeds';
import { grantItems, spend } from '../goods';
import { cutOff, Kept } from '../kept';
import { sendMail } from '../mails';
import { serve } from '../serve';
import { hearFromHero } from './messages';
import { beginRun } from './scoreGames';

const { ParamError, DataNotFound, ConditionNotMet } = E_MsgCode;
const { NoSpecified, None, Game, Dialogue } = E_BIZPlayerCultivationExtraTaskType;

interface Stroll {
  readonly buildingId: number;
  /** Points by attribute, and items by id: for whoever wants them twice. */
  readonly gains: Record<number, number>;
  readonly items: Record<number, number>;
  /**
   * Chosen when a talk comes with the stroll and 0 otherwise. endTalk sets it back to 0, so the
   * talk's reward row is looked up under its own number just once.
   */
  section: number;
  isDoubled: boolean;
}
const last = new Kept<Stroll>('stroll');

/** How many levels the points bring. */
function gain(player: Player, attribute: number, points: number): number {
  // The level is taken before the points go in, because the result is the difference between the
  // two readings. Points that cross no level bring 0.
  const before = SDPlayer.calculatePlayerLevel(player, attribute);
  player.putProperty(attribute, player.getProperty(attribute) + points);
  return SDPlayer.calculatePlayerLevel(player, attribute) - before;
}

serve('business/building/PlayerCultivation', (player, { buildingId, rightEnvCond, extraTaskType }) => {
  const row = CDBlockBuilding.getData(buildingId);
  if (!row || !SDStreet.isBuildingOpen(player, buildingId)) return ConditionNotMet;
  // More states than the shop prefers cannot fit.
  const most = [row.preferWeather, row.preferDate, row.preferTime, row.preferMood].flat().length;
  if (rightEnvCond > most) return ParamError;
  // The action point is spent after the shop and the conditions are checked, so a stroll refused
  // by those checks costs nothing.
  const code = spend(player, [E_ResId.ActionValue], [1]);
  if (code) return code;
  // With develop5dNum 10, experience5dNum 5 and two fitting conditions this is 10 + 5 * 2 = 20.
  // All of it goes to the first attribute in unlockProperty.
  const points = row.develop5dNum + row.experience5dNum * rightEnvCond;
  const [attribute] = row.unlockProperty;
  const addLevel = gain(player, attribute, points);
  const sections = CETalkEvent.buildingRelateHeroTalk.get(buildingId)?.getValues().flat() ?? [];
  // None stands in the list twice to weigh more. A game shop with talks draws None in two of four
  // cases, Game in one and Dialogue in one; a shop with neither always draws None.
  const choices = [None, None, ...(SDStreet.gameShops.includes(buildingId) ? [Game] : []), ...(sections.length ? [Dialogue] : [])];
  const task = extraTaskType === NoSpecified ? MathUtils.pick(choices) : extraTaskType;
  if (task === Game) beginRun(player);
  const section = task === Dialogue ? MathUtils.pick(sections) : 0;
  // This takes the place of the stroll before, so a talk left unanswered there, or a doubling not
  // taken, can no longer be claimed.
  last.set(player, { buildingId, gains: { [attribute]: points }, items: {}, section, isDoubled: false });
  countDeed(player, E_TaskType.Dimension, 1, [attribute]);
  hearFromHero(player, E_MessageType.PlayerCultivation);
  return { extraTaskType: task, sectionId: section, addLevel };
});

/** The answer to the talk's question that brings the smaller thanks. */
function wrongAnswer(section: number): number {
  // An option that counts as correct under number 2 makes 1 the wrong answer. Without such a key
  // line the result is 2, which endTalk pays from the second set of rewards.
  const lines = CETalkEvent.sectionData.get(section)?.getValues() ?? [];
  return lines.some(({ ifKeyIssues, optionCorrect }) => ifKeyIssues && optionCorrect.includes(2)) ? 1 : 2;
}

/** The talk that came with a stroll is over. Each answer has its thanks. */
function endTalk(
  player: Player,
  stroll: Stroll,
  answer: number,
): { addLevel: number; items: readonly number[]; counts: readonly number[] } | null {
  const row = CDTalkReward.getData(stroll.section);
  if (!row) return null;
  // Whatever is not 1 gets the second set, including the 0 that stands for no key question
  // answered.
  const [attribute, points, items, counts] =
    answer === 1
      ? [row.reward15d, row.reward15dNum, row.reward1Item, row.reward1ItemNum]
      : [row.reward25d, row.reward25dNum, row.reward2Item, row.reward2ItemNum];
  stroll.section = 0;
  // The talk's points join those of the stroll, so a later doubling covers both: 20 from the
  // stroll and 5 from the talk on the same attribute repeat as 25. A doubling taken before the
  // talk leaves the talk's share out.
  stroll.gains[attribute] = (stroll.gains[attribute] ?? 0) + points;
  for (const [i, id] of items.entries()) stroll.items[id] = counts[i];
  // The points are credited here, but the items are merely returned: one caller grants them
  // directly and the other sends them by mail.
  return { addLevel: gain(player, attribute, points), items, counts };
}

serve('business/building/PlayerCultivationByTalk', (player, { buildingId, answer }) => {
  const stroll = last.get(player);
  let choice = 0;
  // The answers come as a flat list of pairs, talk id and then option. In [101, 1, 102, 2] with
  // 102 as the key question, choice becomes 2. A last id without an option is skipped.
  for (let i = 0; i + 1 < answer.length; i += 2) if (CDTalkEvent.getData(answer[i])?.ifKeyIssues) choice = answer[i + 1];
  // The building is compared first, because endTalk changes the stroll and must not run for
  // another shop.
  const thanks = stroll?.buildingId === buildingId && endTalk(player, stroll, choice);
  if (!thanks) return DataNotFound;
  grantItems(player, thanks.items, thanks.counts);
  return { addLevel: thanks.addLevel };
});

cutOff.push((role) => {
  const stroll = last.get(role.player);
  const thanks = stroll && endTalk(role.player, stroll, wrongAnswer(stroll.section));
  if (!thanks) return;
  const attachments = thanks.items.map((id, i) => [E_RewardType.Res, id, thanks.counts[i]] as const);
  sendMail(role, '没说完的话', '闲逛时的对话中途断开了，这是对方留下的谢礼。', attachments);
});

/** The same once more, for an advertisement or for diamonds. */
serve('business/building/PlayerCultivationByOther', (player, { buildingId, method }) => {
  const stroll = last.get(player);
  if (!stroll || stroll.buildingId !== buildingId || stroll.isDoubled) return DataNotFound;
  const code = method === E_ResBuyMethod.Diamond ? spend(player, [E_ResId.Diamond], [SDStreet.doubleStrollDiamonds]) : 0;
  if (code) return code;
  // Set once the payment has gone through, so a failed payment leaves the doubling open.
  stroll.isDoubled = true;
  let addLevel = 0;
  // Object keys are strings, hence the Number. The levels of all attributes are added into one
  // sum.
  for (const [attribute, points] of Object.entries(stroll.gains)) addLevel += gain(player, Number(attribute), points);
  grantItems(player, Object.keys(stroll.items).map(Number), Object.values(stroll.items));
  return { addLevel };
});
