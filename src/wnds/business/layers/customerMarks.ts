// Small signs over customers: the skill that leads them, who has sent them, and that somebody was looking for them.
import { MyImage } from '../../../api/nodes/MyImage';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { assign } from '../../../api/utils/assign';
import type { CustomerActor, SBIZCustomer, VenueActor } from '../../../data/struct_business';
import { animate, type SceneNode } from '../../../engine';
import { E_BIZCustomerSkillType, E_BIZWorldEvent } from '../../../shared/enums';
import { GameIconUtils } from '../../utils/GameIconUtils';
import type { BIZActorShow } from './BIZActorShow';
import type { BIZBaseLayer } from './BIZBaseLayer';
import { BIZShowUtils, E_HeadShowPriority } from './BIZShowUtils';
import { Bubbles } from './bubbles';

const { GiveTip, RecruitCustomer, RecruitCampHeroGiveRes, LeaveVenueGiveRes } = E_BIZCustomerSkillType;
const skillIcon = (name: number | string): string => `images/dynamic_icon/customer_skill/${name}`;

/** A part of a customer owns its sign, which ends with it. */
interface Marked {
  node: SceneNode | null;
  /** Whose scene has made it, for parts that outlast a stay. */
  nodeVenueId?: number;
}

/**
 * Two events lead to a sign. A skill that begins on a visible customer comes through
 * `CustomerHeadShow`; one that began before his figure was loaded is passed over there and made up
 * for by `ActorResLoadComplete`.
 */
export function listenCustomerSkill(venue: VenueActor, layer: BIZBaseLayer): void {
  const { world } = venue;
  const addMarks = (actor: CustomerActor, isNewFigure: boolean): void =>
    visitMarks(actor.customer, (part, icon) => {
      // A sign is kept if the figure is the old one, the node is valid and this venue made it. A
      // part without `nodeVenueId` counts as made here; one made in venue 3 is made anew in venue
      // 5. Without an icon the part is left as it is.
      if (!icon || (!isNewFigure && part.node?.isValid && (part.nodeVenueId ?? venue.uniqId) === venue.uniqId)) return;
      // The part is about to point to the new sign, so the old one has to go first or nothing here
      // could remove it any more.
      part.node?.destroy();
      part.node = assign(new MyImage(icon), { anchorY: 0 });
      // Only a part that already has this key outlasts a stay; the others are not given one.
      if ('nodeVenueId' in part) part.nodeVenueId = venue.uniqId;
      BIZShowUtils.addActorHeadShow(actor, part.node, layer, { priority: E_HeadShowPriority.CustomerSkill });
    });
  world.on(E_BIZWorldEvent.CustomerHeadShow, layer, (actor: CustomerActor) => {
    if (actor.currVenue === venue && layer.actorShows.get(actor.uniqId)?.sysNode) addMarks(actor, false);
  });
  world.on(E_BIZWorldEvent.ActorResLoadComplete, layer, ({ bbl, actor }: BIZActorShow) => {
    if (bbl === layer && actor.customer) addMarks(actor as CustomerActor, true);
  });

  const found = new Bubbles<CustomerActor>(layer, {
    path: 'ui/business/customer_found',
    priority: E_HeadShowPriority.OrientedEvent,
    build(bubble) {
      const [rise, fade] = [
        { to: { opacity: 255, y: 0 }, in: 0.5 },
        { to: { opacity: 0, y: 20 }, in: 0.5 },
      ];
      // When the bubble destroys itself at the end, `Bubbles` drops its entry, and the same
      // customer can be found again. Until then a second event for him adds nothing.
      animate(NodeUtils.need(bubble, 'found'), [rise, 2, fade, () => bubble.destroy()]);
    },
  });
  world.on(E_BIZWorldEvent.CustomerFound, layer, (actor: CustomerActor) => {
    // While the scene is hidden the event is dropped, not kept for later.
    if (actor.currVenue === venue && layer.activeInHierarchy) found.show(actor);
  });
}

/** Only the first of them is seen, until it goes. */
function visitMarks(customer: SBIZCustomer, visit: (part: Marked, icon: string | null) => unknown): void {
  // Several parts may be there at once. Each gets a sign of its own with equal priority, so the
  // order of these lines is the order in which the signs are handed over.
  const { giveTips, toStreet, toVenue, toStreetBuilding, invite, campHeroGiveRes, leaveVenue, heroSkill18, specialComing } = customer;
  if (giveTips) visit(giveTips, skillIcon(GiveTip));
  // These three carry their own `skillType`, where most other parts have a fixed icon.
  for (const aim of [toStreet, toVenue, toStreetBuilding]) if (aim) visit(aim, skillIcon(aim.skillType));
  if (invite) visit(invite, skillIcon(RecruitCustomer));
  if (campHeroGiveRes) visit(campHeroGiveRes, skillIcon(RecruitCampHeroGiveRes));
  if (leaveVenue) visit(leaveVenue, skillIcon(LeaveVenueGiveRes));
  if (heroSkill18) visit(heroSkill18, skillIcon(`hero_${heroSkill18.skillType}`));
  if (specialComing) visit(specialComing, GameIconUtils.getCustomerSpecialComeHeadIcon(specialComing.comeType));
}
