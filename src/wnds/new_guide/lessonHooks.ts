// What lessons and the features that they are about have to know of each other.
import type { CDDeviceTrashArea } from '../../data/excel';

/** Filled by the battles. */
export const lessonHooks = {
  /** The figure of the player's fighter is loaded: the battle may be stopped before the player's eyes. */
  isFighterShown: (): boolean => true,
};

const noFacts = () => ({
  /** Customers whom the player has called in the lesson about that. */
  recruitCustomerCount: 0,
  /** A customer has taken a gift. */
  sendCustomerGiftDone: false,
  /** Id of the actor with the duckling's wish. */
  plotGenerateCustomerUniqId: 0,
  /** The heap that the player is to clean. */
  guideCleanTrashConfig: null as CDDeviceTrashArea | null,
  /** The last boss that has made its entrance: `uniqId` of the battle, and its game time. */
  bossShown: { worldId: 0, time: 0 },
  /** Whom the player is to send to the case. */
  toSelectHeroId: 0,
  /** Where the player has lost last, in the campaign or in the tower. */
  lostStage: '',
});

export const guideFacts = noFacts();
/** They end with the login. */
export const forgetFacts = (): void => void Object.assign(guideFacts, noFacts());
