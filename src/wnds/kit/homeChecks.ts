import { steps } from '../../game/Steps';

/**
 * What may have something to show whenever the player comes home. Each waits for its turn to open a window. A check that listens
 * from then on is wrapped in `oncePerLogin`: the mansion is made more than once.
 */
export const homeChecks = steps(
  'WndMonopolyLog.startCheck',
  'WndOfflineReward.reqOfflineReward',
  'WndDailySign.startCheck',
  'WndFirstCharge.firstToOpen',
  'WndGroupShare.checkToOpen',
  'WndGameZone.startCheck',
  'WndPlayerSkinBuy.startCheck',
  'WndPlayerSkinUnlock.startCheck',
  'WndMansionSkinUnlockTip.startCheck',
  'SDChat.init',
  'WndFeastHeroPost.startCheck',
  'WndFeastWeaponPost.startCheck',
  'WndLimitGiftPermanent.startCheck',
  'WndVipLevelTip.checkOpen',
  'WndTimeTreasurePost.startCheck',
  'WndRelicGoodsPost.startCheck',
);
