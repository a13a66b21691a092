// What lessons need of halls and battles, whose features fill it in, and what those need to know of the lessons.
import type { CDDeviceTrashArea } from '../../data/excel';

export const lessonHooks = {
  /** NiuMoWang comes into the mansion and goes to the fighting hall, with a bubble to tap. There he leads the lesson on. */
  sendNiuMoWang: (): object | null => null,
  /** The figure of the player's fighter is loaded: the battle may be stopped before the player's eyes. */
  isFighterShown: (): boolean => true,
};

const noFacts = () => ({
  /** Customers whom the player has called in the lesson about that. */
  recruitCustomerCount: 0,
  /** A customer has taken a gift. */
  sendCustomerGiftDone: false,
  /** Id of the actor with the duckling's wish. */
  wishCustomer: 0,
  /** The heap that the player is to clean. */
  cleanTrashArea: null as CDDeviceTrashArea | null,
  /** The last boss that has made its entrance: `uniqId` of the battle, and its game time. */
  bossShown: { worldId: 0, time: 0 },
  /** Whom the player is to send to the case. */
  toSelectHeroId: 0,
});

export const guideFacts = noFacts();
/** They end with the login. */
export const forgetFacts = (): void => void Object.assign(guideFacts, noFacts());
