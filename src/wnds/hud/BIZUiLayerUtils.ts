// The panels that the screens of the business share, with each other and with the board and the battles.
import { initChatEnter } from './chat';
import { loadCleanButton } from './cleanMode';
import { guideToPickUpCoin, initBackBtnWeakGuide } from './guideHooks';
import { addAttentionListener, countCustomers, updateEnv } from './notices';
import { initPlayerLevel, initProsperousAndFightScore } from './playerPanel';
import { initMainTaskInfo, initWishTaskInfo } from './quests';
import { addResEffect, initResNumShow, initVenueCoin, initVitality } from './resources';

export const BIZUiLayerUtils = {
  initPlayerLevel,
  initProsperousAndFightScore,
  initResNumShow,
  initVitality,
  addResEffect,
  initVenueCoin,
  initChatEnter,
  addAttentionListener,
  countCustomers,
  updateEnv,
  initMainTaskInfo,
  initWishTaskInfo,
  initBackBtnWeakGuide,
  guideToPickUpCoin,
  loadCleanButton,
};
