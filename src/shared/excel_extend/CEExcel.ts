/**
 * Builds the extension indexes once all tables are loaded: a few a frame, in a fixed order, since some of them read
 * others. An index that nobody has written yet leaves its place empty.
 */
import * as extensions from './index';

const ORDER = `
  CEChapterAuto CEChapterBoss CEExerciseChapter CEHeroSkill CEVisitorRate CEBattleSkill CEDeviceType CEVenue CEStreetChat CEDeviceLevel
  CEStreetNews CEStreetBuilding CEDevice CEBlockProfit CEBlockBuildingLevel CEHeroRoster CECustomerRoster CEReputationLevelup CEHeroAdvance CEHeroLevel
  CEStreetMgrTips CEWeaponLevel CEWeaponTopped CEWeaponResonance CEWeaponSkill CETalentLevel CEEventHouseLevel CEAgentLevel CEEventGrade CEEventBase
  CEBbqIngredient CETalkEvent CEPlayerExp CEBossReward CEChapterPassReward CEPrivilegeLevel CEGameComponentLevel CEVenueVisit CERewardWeightGroup CELuckDraw
  CEChestPoint CEAchievementQuest CEDayQuest CEMainQuest CEMainPlot CEInteractEvent CENeedEvent CECustomerLevel CEGameConfig CEPlayerLevel
  CETalkBeforeBuy CETalkExp CEHeroMessage CECustomerMessage CEJobSkillLevel CEChapterProp CECustomer CEPermitQuest CEPermitLevel CEHeroBase
  CEWeaponTask CESevenDayQuest CESevenDayReward CEBattleSkillUnlock CEUnlockFeature CEChiefPower CETalentSkill CESpecialTraining CESmallBossChapter CEShopGoods
  CECustomerHandbook CEItemType CEVipPrivilege CEBusinessBookQuest CEExerciseBasic CESignReward CEHeardUnlock CEFundReward CESignProcessReward CEStarBusinessSkill
  CEPlotTalk CEPlotQuest CEPushGoods CEDayReward CECycleReward CERandName CEDeviceVisit CELoginActivityReward CEHeroShopGoods CEHeroQuestGroup
  CERunBasic CERunChapter CEEnergyChapter CERunStarLevel CERunReward CERankSuccessReward CEMiniWorldBoard CEUnlockRadio CEMiniWorldEvent CEMiniWorldLimitAct
  CEDeviceArea CEFundBasic CEFistPayActivity CEFistPayActivityBase CENewHappyMall CELimitRankBasic CELimitRankGift CELimitRankReward CELimitRankTarget CEDrawTask
  CEDrawRank CELuckyFishBasic CELuckyFishLexicon CETrainLevel CEPayAmountActivityReward CEPayDayActivityReward CEDrawBasic CEHeadFrameUnlock CEWorldRadio CEEquipBasic
  CEVicePro CEEquipRandomSkill CETimeSpaceBasic CETimeSpaceRelics CEResourceNotEnough CEPushNotice CESuitPro CEEquipLevel CEEquipQuench CEBattleKingLevel
  CEBattleKingGameReward CERelicPassportReward CERelicQuestChapter CERelicQuest CEBattleKingRankReward CERecastRate CEVipLevel CEVipLevelPrivilege CEMiniWorldLimitActBasic CEMeetingStar
  CEOutboardChapter CEDeviceSuit CEDeviceProjectLevel CEGuildLevel CEGuildRedPacket CEDeviceProject CEGuildQuest CEGuildMerchant CEGuildFlag CEDeviceTrashArea
  CEDayAmountActivityReward CELimitTimeActQuest CEBingoProgress CEBingoQuest`
  .trim()
  .split(/\s+/);

interface ExtensionIndex {
  init(): void;
}

export class CEExcel {
  static readonly EXTEND_EXCEL: readonly (ExtensionIndex | undefined)[] = ORDER.map(
    (name) => (extensions as unknown as Record<string, ExtensionIndex>)[name],
  );
  static loadedIndex = 0;
  /** Above anything built until the length has been read, so that nothing looks complete too early. */
  static loadMaxCount = 100;
  /** Indexes whose build failed; the game runs on without them. */
  static readonly failed: string[] = [];

  static readExtendLength(): void {
    CEExcel.loadMaxCount = CEExcel.EXTEND_EXCEL.length;
  }

  static isExtendLoadComplete(): boolean {
    return CEExcel.loadedIndex >= CEExcel.loadMaxCount;
  }

  /** Builds the next index, or all that are left; true when none is. */
  static init(step = false): boolean {
    while (CEExcel.loadedIndex < CEExcel.EXTEND_EXCEL.length) {
      CEExcel.build(CEExcel.loadedIndex++);
      if (step) return CEExcel.isExtendLoadComplete();
    }
    return true;
  }

  private static build(at: number): void {
    try {
      CEExcel.EXTEND_EXCEL[at]?.init();
    } catch (error) {
      CEExcel.failed.push(ORDER[at]);
      console.error(`${ORDER[at]} could not be built`, error);
    }
  }
}
