// Tells the analytics of the channels' build how far players get: each step of each ladder once, whatever device they play on.

import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import type { HashMap } from '../../api/struct/HashMap';
import { ITimer } from '../../api/timer/ITimer';
import { CDBlockBuilding, CDChiefPower, CDCustomerHandbook, CDPlayerWeapon, CDTalentSkill, CDVenue } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import type { Player } from '../../data/struct';
import { ProtoRpcTracker } from '../../proto/ProtoRpcTracker';
import { SDK_UMeng } from '../../sdk/SDK_UMeng';
import { E_BIZVenueType, E_BuryingType, E_ResId } from '../../shared/enums';
import { CEChapterAuto } from '../../shared/excel_extend/chapter';
import { CECustomerHandbook } from '../../shared/excel_extend/customer';
import { CEEventHouseLevel } from '../../shared/excel_extend/customerEvent';
import { CEPlayerExp } from '../../shared/excel_extend/player';
import { CEGameComponentLevel } from '../../shared/excel_extend/smallGame';
import { CEBlockBuildingLevel } from '../../shared/excel_extend/street';
import { CEAchievementQuest } from '../../shared/excel_extend/task';
import { CEPrivilegeLevel } from '../../shared/excel_extend/vip';
import { SDPlayer } from '../../shared/server_data/SDPlayer';
import { SDStreet } from '../../shared/server_data/SDStreet';
import { SDTask } from '../../shared/server_data/SDTask';
import { SDVenue } from '../../shared/server_data/SDVenue';
import { SDVenueGame } from '../../shared/server_data/SDVenueGame';
import { MirroredText, readLists } from './MirroredText';

/**
 * A row of thresholds that is climbed one step at a time. `now` may be Infinity, as for a chapter
 * already left behind: then each of its steps is due, yet they still go out one by one. `at` is
 * the only field that changes.
 */
interface Ladder {
  readonly name: number | string;
  /** Ascending. */
  readonly steps: readonly number[];
  /** How far the player has come. */
  readonly now: (player: Player) => number;
  /** What `now` has to be for each step, where that isn't the step itself. */
  readonly needs?: readonly number[];
  /** The first step that may have to be reported. */
  at?: number;
}

/** One ladder for each key, with a step for each key below it. */
const ladders = (map: HashMap<number, HashMap<number, unknown>>, now: (player: Player, key: number) => number): Ladder[] =>
  map.getKeys().map((key) => ({ name: key, steps: map.get(key)?.getKeys() ?? [], now: (player) => now(player, key) }));

/** Things that the player has or has not. */
const things = (rows: HashMap<number, unknown>, has: (player: Player, id: number) => unknown): Ladder[] =>
  rows.getKeys().map((id) => ({ name: id, steps: [1], now: (player) => (has(player, id) ? 1 : 0) }));

const levels = (rows: HashMap<number, unknown>, now: (player: Player) => number): Ladder[] => [{ name: 'Lv', steps: rows.getKeys(), now }];

/**
 * The second entry becomes part of the ladder's name and so of the saved marks; with another text,
 * steps already reported would count as new.
 */
const GAMES = [
  [E_BIZVenueType.GravityChamber, '2048'],
  [E_BIZVenueType.AbilityChamber, 'Mining'],
  [E_BIZVenueType.Bathroom, 'Sheep'],
  [E_BIZVenueType.TherapyRoom, 'TherapyRoom'],
] as const;

/** In the order in which they are looked at. */
const KINDS: readonly (readonly [E_BuryingType, () => readonly Ladder[]])[] = [
  [
    E_BuryingType.Achieve,
    () =>
      CEAchievementQuest.achievementQuestMap.getValues().map((quests) => {
        // The id comes from the first quest, so a group must hold at least one, and its quests are
        // taken to share that id. `steps` and `needs` belong together by index: the key is what
        // gets reported, the target is what progress is measured against.
        const [{ achievementId }] = quests.getValues();
        return {
          name: achievementId,
          steps: quests.getKeys(),
          needs: quests.getValues().map(({ target }) => target),
          now: (player) => SDTask.getAchievementTaskProcess(player, achievementId),
        };
      }),
  ],
  [
    E_BuryingType.Battle,
    () =>
      ladders(CEChapterAuto.chapters, ({ chapter: { chapterId, bossLevel } }, chapter) =>
        chapterId === chapter ? bossLevel - 1 : chapterId > chapter ? Infinity : 0,
      ),
  ],
  [E_BuryingType.Map, () => things(CDVenue.dataMap, SDVenue.isVenueOpen)],
  [E_BuryingType.Street, () => things(CDBlockBuilding.dataMap, SDStreet.isBuildingOpen)],
  [E_BuryingType.Protagonist_cultivation, () => levels(CDTalentSkill.dataMap, ({ talentMgr }) => talentMgr.activeProcessId)],
  [E_BuryingType.Protagonist_Stats, () => ladders(CEPlayerExp.levelAllConfig, SDPlayer.calculatePlayerLevel)],
  [
    E_BuryingType.Boost,
    () => ladders(CEPrivilegeLevel.privilegeLevel, ({ overviewMgr }, privilege) => overviewMgr.getManagerPrivilege(privilege)),
  ],
  [
    E_BuryingType.Street_building_Lv,
    () => ladders(CEBlockBuildingLevel.buildLevel, ({ business }, shop) => business.streetMgr.getBuilding(shop)?.level ?? 0),
  ],
  [E_BuryingType.Weapon, () => things(CDPlayerWeapon.dataMap, ({ weaponMgr }, id) => weaponMgr.getWeapon(id))],
  [
    E_BuryingType.Formation,
    () => levels(CDChiefPower.dataMap, ({ heroMgr: { startingHero } }) => (startingHero.isActive ? startingHero.level : 0)),
  ],
  [
    E_BuryingType.Prosperity,
    () =>
      levels(
        CDCustomerHandbook.dataMap,
        (player) => CECustomerHandbook.getLevelConfig(player.getRes(E_ResId.CustomerHandbookExp))?.level ?? 0,
      ),
  ],
  [E_BuryingType.Contracts_Rating, () => levels(CEEventHouseLevel.eventHouseLevel, ({ eventMgr }) => eventMgr.level)],
  [
    E_BuryingType.MiniGame_Component,
    () =>
      GAMES.flatMap(([venue, game]) =>
        SDVenueGame.getComponentIds(venue).map((component) => ({
          name: `${game}_${component}`,
          steps: CEGameComponentLevel.venueGameComponentLevel.get(venue)?.get(component)?.getKeys() ?? [],
          now: (player) => SDVenueGame.getComponentLevel(player, venue, component),
        })),
      ),
  ],
];

/** What was reported, as `kind_ladder_step`. */
const reported = new Set<string>();
/**
 * Reading only adds to the set, so marks made here and marks from elsewhere end up as a union and
 * none is lost. The list is written under key 0, where `merge` looks for it.
 */
const store = new MirroredText('bury_save_net_', {
  name: '埋点数据',
  write: () => (reported.size ? JSON.stringify({ 0: [...reported] }) : ''),
  merge(text) {
    for (const mark of readLists(text)[0]) reported.add(String(mark));
  },
});

/** The kinds with something left to report, and their unfinished ladders; the one to look at next stands first. */
let open: { readonly kind: E_BuryingType; readonly ladders: Ladder[] }[] = [];

export class GameBuryingUtils {
  static init(): void {
    // Must precede `load`, because merging never removes a mark and those of an earlier player
    // would stay.
    reported.clear();
    // Ladders are built anew, so `at` starts at 0 again, and copied into arrays that `lookAtNext`
    // may shift and push. Without the SDK nothing is built and no loop starts.
    open = SDK_UMeng.inUse ? KINDS.map(([kind, make]) => ({ kind, ladders: [...make()] })) : [];
    if (!open.length) return;
    store.load();
    ITimer.frameLoop(1, WndMgr.gameRunNode, lookAtNext);
  }
}

/** One step in each frame, once it is known what other devices have reported. */
function lookAtNext(): void {
  // Before the store has been read, steps reported elsewhere would look new and be sent twice.
  // Without a server there is nothing to wait for.
  if (ProtoRpcTracker.isNetReqDoing() || !(store.isRead || MyServer.UnUseServer)) return;
  // Kinds take turns, and so do the ladders within a kind. With kind A holding a1 and a2 and kind
  // B holding b1, the frames look at a1, b1, a2, b1, a1. A long kind can't hold up the others.
  const next = open.shift();
  const ladder = next?.ladders.shift();
  // A kind that was built without ladders drops out here, as it has already been taken off the
  // list. Once the list is empty, each frame ends here too.
  if (!next || !ladder) return;
  const { kind, ladders } = next;
  const markOf = (step: number): string => `${kind}_${ladder.name}_${step}`;
  let { at = 0 } = ladder;
  // Stops by itself behind the last step: the index then yields undefined, and no mark is ever
  // made for that.
  while (reported.has(markOf(ladder.steps[at]))) at++;
  ladder.at = at;
  // A ladder with steps left goes to the back of its kind; a finished one is not put back and is
  // never looked at again.
  if (at < ladder.steps.length) {
    ladders.push(ladder);
    const step = ladder.steps[at];
    // With steps 1 and 2, needs 10 and 50 and progress 12, step 1 is reported now. On the next
    // visit its mark moves `at` to step 2, which waits until progress reaches 50. Without `needs`,
    // the step is its own threshold.
    if (ladder.now(MyServer.sdPlayer) >= (ladder.needs?.[at] ?? step)) {
      report(kind, ladder.name, step);
      reported.add(markOf(step));
      store.save();
    }
  }
  // A kind whose last ladder is finished disappears in the same way.
  if (ladders.length) open.push(next);
}

function report(kind: E_BuryingType, name: number | string, step: number): void {
  const event = E_BuryingType[kind];
  // Achievements are labelled by step instead of by ladder name.
  if (kind === E_BuryingType.Achieve) SDK_UMeng.buryingPoint(kind, event, `Achieve_${step}`, step, step);
  else {
    // Level 7 of chapter 3 goes out with label `Battle_3`, value 7 and both numbers as details.
    // The other kinds pass the step as `id`, and their ladder's name shows only in the label.
    const about = kind === E_BuryingType.Battle ? { chapterId: Number(name), level: step } : { id: step };
    SDK_UMeng.buryingPoint(kind, event, `${event}_${name}`, step, about);
  }
}
