/** What opens features. The server asks for most of them; a few are left to the client, which reports them. */
import type { CDUnlockFeature } from '../../data/excel';
import type { Player } from '../../data/struct';
import { E_BIZVenueType, E_GameFeature, E_GameFeatureUnlockType, E_PlayerPropertyId } from '../enums';
import { CEMainQuest } from '../excel_extend/task';
import { SDPlayer } from './SDPlayer';
import { SDServer } from './SDServer';
import { SDVenue } from './SDVenue';

type Condition = (player: Player, parameter: number) => boolean;

export class SDFeature {
  static isReached(player: Player, { unlockConditionType, parameters, unlockConditionType2, parameters2 }: CDUnlockFeature): boolean {
    return isMet(player, unlockConditionType, parameters) && isMet(player, unlockConditionType2, parameters2);
  }

  /** Whether the player can use it, and has earned its present. The street may open before its lesson has told so. */
  static isOpen(player: Player, feature: E_GameFeature): boolean {
    const isStreet = feature === E_GameFeature.Street && SDVenue.isVenueOpen(player, E_BIZVenueType.Street);
    return isStreet || player.guideMgr.getFeatureUnlockLog(feature) > 0;
  }

  /** The value of a condition of this kind; 0 without one. */
  static getParameter(row: CDUnlockFeature, type: E_GameFeatureUnlockType): number {
    if (row.unlockConditionType === type) return row.parameters;
    return row.unlockConditionType2 === type ? row.parameters2 : 0;
  }

  /** How many main quests lie between the present one and this one, below 0 once it is done; null behind the end of the chain. */
  static getQuestDistance({ taskMgr }: Player, questId: number): number | null {
    const [current] = taskMgr.getMainTaskKeys();
    return current ? CEMainQuest.taskSortCompareNum(current, questId) : null;
  }
}

const { newGuide, MainTask, Popularity, UnlockFeature, PlayerLevel, SpecialFlow, ServerOpenTime, PlayerCreateTime } =
  E_GameFeatureUnlockType;

/** Nobody but the client knows the tutorial. */
const CONDITIONS: Record<E_GameFeatureUnlockType, Condition> = {
  [newGuide]: () => false,
  [MainTask]: (player, questId) => (SDFeature.getQuestDistance(player, questId) ?? -1) < 0,
  [Popularity]: (player, popularity) => player.getProperty(E_PlayerPropertyId.Popularity) >= popularity,
  [UnlockFeature]: ({ guideMgr }, feature) => guideMgr.getFeatureUnlockLog(feature) > 0,
  [PlayerLevel]: (player, level) => SDPlayer.getPlayerLevel(player) >= level,
  [SpecialFlow]: ({ taskMgr }, plot) => taskMgr.getPlot(plot) > 0,
  [ServerOpenTime]: (player, day) => SDServer.getServerOpenDays(player) >= day,
  [PlayerCreateTime]: (player, day) => SDPlayer.getCreateDays(player) >= day,
};

const isMet = (player: Player, type: number, parameter: number): boolean =>
  !type || CONDITIONS[type as E_GameFeatureUnlockType](player, parameter);
