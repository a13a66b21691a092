/** Resources that refill with time: up to which amount, how fast, and how much more can be bought. */
import { E_Timer } from '../../api/timer/E_Timer';
import { CDGameConfig, CDGeneralCount, CDMiniWorldBasic, CDVenueLevel } from '../../data/excel';
import type { GeneralCount, Player } from '../../data/struct';
import { E_ResBuyMethod, E_ResId } from '../enums';
import { CEGameComponentLevel, CEGameConfig } from '../excel_extend/smallGame';
import { MiniWorldConstant } from './SDConstant';
import { SDVenue } from './SDVenue';

export interface CountRecoverConfig {
  /**
   * The table's maxLimit plus what the player's progress adds, so it differs between players.
   */
  maxValue: number;
  /** Milliseconds for a refill … */
  period: number;
  /** … of so much. */
  addValuePer: number;
}

export class SDGeneralCount {
  static getRecoverResIdArr(): number[] {
    // Keys and values are paired by index, so both lists must come in the same order. Rows with a
    // recover of 0 are left out here, though getResetResIdArr still lists them.
    return CDGeneralCount.dataMap.getKeys().filter((_, i) => CDGeneralCount.dataMap.getValues()[i].recover > 0);
  }

  static getResetResIdArr(): number[] {
    return [...CDGeneralCount.dataMap.getKeys()];
  }

  /** Null for what doesn't refill now: the steps of a game whose hall is closed. */
  static getCountRecoverConfig(player: Player, resId: number): CountRecoverConfig | null {
    const config = SDGeneralCount.getGeneralConfig(resId);
    const added = config && capAdded(player, resId);
    // An addition of 0 is valid and must pass, hence the strict comparison with null.
    if (!config || added === null) return null;
    // The table holds seconds, so a recover of 300 becomes 300,000 ms for one unit. A row with a
    // recover of 0 still gets a config, with a period of 0.
    return { maxValue: config.maxLimit + added, period: config.recover * E_Timer.Second, addValuePer: 1 };
  }

  static getGeneralConfig(resId: number): CDGeneralCount | null {
    return CDGeneralCount.getData(resId);
  }

  static getGeneralConfigByVenueGame(venueGameId: number): CDGeneralCount | null {
    return SDGeneralCount.getGeneralConfig(CDGameConfig.getData(venueGameId)?.stepResId ?? 0);
  }

  static getGeneralCount({ generalCountMgr }: Player, resId: number): GeneralCount | null {
    return generalCountMgr.getGeneralCount(resId);
  }

  static getUpdateTime(player: Player, resId: number): number {
    return SDGeneralCount.getGeneralCount(player, resId)?.updateTime ?? 0;
  }

  /** What the next purchase costs in diamonds; the last price holds on. */
  static getDiamondPrice(player: Player, resId: number): number {
    const prices = SDGeneralCount.getGeneralConfig(resId)?.diamondNum ?? [];
    // With prices 10, 20 and 50, one earlier purchase gives 20, and seven give 50 because the
    // index stops at 2. An empty list makes the index -1, which finds nothing and yields 0.
    return prices[Math.min(SDGeneralCount.getGeneralCount(player, resId)?.buyCountByDiamond ?? 0, prices.length - 1)] ?? 0;
  }

  /** A player without a counter has bought nothing yet. */
  static getLeftBuyCount(player: Player, resId: number, method: E_ResBuyMethod): number | undefined {
    const config = SDGeneralCount.getGeneralConfig(resId);
    // An unknown resource gives 0, while an unknown method gives undefined below.
    if (!config) return 0;
    const count = SDGeneralCount.getGeneralCount(player, resId);
    switch (method) {
      case E_ResBuyMethod.AD:
        // The difference is not clamped: a limit of 3 after 5 purchases gives -2, so compare with
        // > 0 instead of testing for truth.
        return config.adBuyLimit - (count?.buyCountByAd ?? 0);
      case E_ResBuyMethod.Diamond:
        return config.diamondBuyLimit - (count?.buyCountByDiamond ?? 0);
      case E_ResBuyMethod.Share:
        return config.shareBuyLimit - (count?.buyCountByShare ?? 0);
      default:
        console.log(`没有实现的购买次数转配置：${method}`);
        return undefined;
    }
  }
}

/** What the player's progress adds to the cap. */
function capAdded(player: Player, resId: number): number | null {
  switch (resId) {
    case E_ResId.Step2048:
    case E_ResId.SheepPoint:
    case E_ResId.Pickaxe:
    case E_ResId.ConnectGamePoint:
      return stepsAdded(player, resId);
    case E_ResId.Dice:
      return (CDMiniWorldBasic.getData(player.miniWorldMgr.level)?.addDiceMax ?? 0) + MiniWorldConstant.addDiceNumLimitByPassport;
    case E_ResId.Vitality:
      return CDVenueLevel.getData(player.business.level)?.addEnergy ?? 0;
    default:
      return 0;
  }
}

function stepsAdded(player: Player, resId: number): number | null {
  const venueId = CEGameConfig.gameConfig.get(resId)?.venueId;
  // Null travels through capAdded and makes getCountRecoverConfig return null; a 0 here would let
  // the steps refill up to the base cap.
  if (venueId === undefined || !SDVenue.isVenueOpen(player, venueId)) return null;
  const game = player.business.getVenue(venueId)?.venueGame;
  if (!game) return null;
  const levels = CEGameComponentLevel.venueGameComponentLevel.get(venueId);
  // What the game stores for a component is the key of its level row. Rows worth 5 and 10 moves
  // add 15, and a component without a row adds 0.
  return game.getComponentKeys().reduce((sum, id) => sum + (levels?.get(id)?.get(game.getComponent(id))?.addMovetimes ?? 0), 0);
}
