// What a hero at work has earned hangs over his head until the player takes it.
import { IAsync } from '../../../api/event/IAsync';
import { HashMap } from '../../../api/struct/HashMap';
import { ITimer } from '../../../api/timer/ITimer';
import { StringUtils } from '../../../api/utils/StringUtils';
import { MyServer } from '../../../data/MyServer';
import type { HeroActor } from '../../../data/struct_business';
import { PressButton, type SceneNode } from '../../../engine';
import { E_AsyncEvent } from '../../../shared/enums';
import { SDHero } from '../../../shared/server_data/SDHero';
import { SDManagePrivilege } from '../../../shared/server_data/SDManagePrivilege';
import { fill } from '../../kit/fill';
import { claim } from '../../kit/requests';
import { resIcon } from '../../utils/GameIconUtils';
import type { BIZBaseLayer } from './BIZBaseLayer';
import { Bubbles } from './bubbles';

const COUNT_MS = 3000;
const TURN_MS = 4000;
/** World time for which a hero has nothing to offer after the player has taken it. */
const REST_MS = 20_000;

/**
 * Fractions add up unseen: 0.9 is not offered yet, 1 is.
 */
const isWhole = (amount: number): boolean => amount >= 1;

export function addHeroAccreditIncome(actor: HeroActor, layer: BIZBaseLayer): void {
  new Bubbles<HeroActor>(layer, { path: 'business/hero_receive', dy: -12, build: showIncome, tap: collect }).show(actor);
}

/**
 * `count` refills `earned`, `show` writes one resource of it on the bubble, and `hide` decides in
 * each frame whether that one is offered. All share `turn`, which picks the resource. The timers
 * and the listener are tied to the bubble.
 */
function showIncome(bubble: SceneNode, actor: HeroActor): void {
  const { hero, world } = actor;
  const earned = new HashMap<number, number>();
  let turn = 0;
  const count = (): void => {
    const isFull = SDHero.calcHeroAccreditIncome(MyServer.sdPlayer, hero.venueType, hero.buildingId, hero.config.id, earned);
    fill(bubble, { '': `images/common/btn/pop_yx${isFull ? '_full' : ''}` });
    show();
  };
  const show = (): void => {
    // With 3 resources turn 5 shows index 2. When nothing is earned the divisor stays 1, the key
    // is undefined and the bubble keeps what it shows.
    const at = turn % Math.max(earned.size(), 1);
    const resId = earned.getKeys()[at];
    if (resId) fill(bubble, { icon: resIcon(resId), num: StringUtils.getBigNumberShow(earned.getValues()[at]) });
  };
  /** By its scale, since its place over the head decides whether it is active. */
  const hide = (): void => {
    const amounts = earned.getValues();
    const hasSome = isWhole(amounts[turn % Math.max(amounts.length, 1)] ?? 0);
    // Skips one resource per frame until a whole amount comes up. With 0.4, 0.2 and 3 from turn 0,
    // the bubble stays hidden for two frames and offers the 3 in the third.
    if (!hasSome && amounts.some(isWhole)) {
      turn++;
      show();
    }
    const isOffered = hasSome && world.gameTime >= hero.hideProfitTime;
    bubble.scale = isOffered ? 1 : 0;
    const button = bubble.get(PressButton);
    // The button is switched off along with the scale, so a hidden bubble takes no taps.
    if (button) button.enabled = isOffered;
  };
  ITimer.loop(COUNT_MS, bubble, count);
  ITimer.loop(TURN_MS, bubble, () => {
    turn++;
    show();
  });
  ITimer.frameLoop(1, bubble, hide);
  IAsync.on(E_AsyncEvent.OnePickReceiveHeroProfit, bubble, (isHall, id) => {
    // For a hall, `id` is its venue type and only heroes there without a building rest. Otherwise
    // every hero who has a building rests, whichever `id` was sent.
    if (isHall ? !hero.buildingId && hero.venueType === id : hero.buildingId > 0) rest(actor);
  });
  // Fills the bubble at once instead of after the first interval; `hide` comes second because it
  // reads what `count` has put into `earned`.
  count();
  hide();
}

/**
 * Taken at world time 50,000, the income is offered again from 70,000 on.
 */
const rest = ({ hero, world }: HeroActor): void => void (hero.hideProfitTime = world.gameTime + REST_MS);

/** With the privilege that of all who work in the same place. */
async function collect(actor: HeroActor): Promise<void> {
  const { buildingId, venueType, config } = actor.hero;
  // Kept from before the request: when the answer comes, `isSame` tells whether the actor is still
  // the hero who was tapped.
  const { uniqId } = actor;
  const isForAll = SDManagePrivilege.isCanOneClickPickupRes(MyServer.sdPlayer);
  const all = buildingId ? { venueId: -1 } : { venueId: venueType, buildingId: -1 };
  const one = { venueId: buildingId ? 0 : venueType, buildingId, heroId: config.id };
  // A claim that fails changes nothing, and the bubble goes on offering.
  if (!(await claim('business/RecvHeroAccreditIncome', isForAll ? all : one))) return;
  // The tapped hero needs no `rest` of his own here, since his bubble listens to this event as
  // well.
  if (isForAll) IAsync.dispatch(E_AsyncEvent.OnePickReceiveHeroProfit, !buildingId, buildingId || venueType);
  else if (actor.isSame(uniqId)) rest(actor);
}
