// Bubbles over heroes: those who serve a customer, and those whom the player could win.

import { IAsync } from '../../../api/event/IAsync';
import { MathUtils } from '../../../api/math/MathUtils';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../../api/timer/ITimer';
import type { HeroActor, VenueActor } from '../../../data/struct_business';
import { animate, type SceneNode } from '../../../engine';
import { E_BIZWorldEvent, E_TaskType } from '../../../shared/enums';
import { fill } from '../../kit/fill';
import { GuideWeak } from '../../new_guide/GuideWeak';
import { guideNode, weakNode } from '../../new_guide/guideNodes';
import { PLOT_FINISH_DIALOGUE_HERO, PlotActivateUtils } from '../../utils/PlotActivateUtils';
import type { BIZBaseLayer } from './BIZBaseLayer';
import { E_HeadShowPriority } from './BIZShowUtils';
import { Bubbles, bringIntoView, say } from './bubbles';

/**
 * One of these is picked anew for each turn, so the same line may come twice running.
 */
const LINES = [
  '此地虽看上去破败，但隐隐有股不凡的气息。',
  '拳招飞舞，剑气纷飞，故事的笔墨藏于每场较量。',
  '天生我材必有用，千金散尽还复来。',
  '桃花潭水三千尺，不及汪伦...汪伦！？我的汪伦啊~~~',
  '咦？那位仁兄头上的帽子颜色甚是耀眼啊。',
];
const NEXT_LINE_MS = 6000;
/** Where the tips lie a little lower. */
const LOW = -12;
/** A customer follows the hero to his service. */
const LED = 1;

/**
 * Nothing is kept on the class: each call builds its own Bubbles, and closures hold what must be
 * remembered between events.
 */
export class BIZLayerHero {
  static init(venue: VenueActor, layer: BIZBaseLayer): void {
    if (!layer.isHall) return;
    const serving = new Bubbles<HeroActor>(layer, {
      path: 'ui/customer/service_item/service_pop_hero_process',
      priority: E_HeadShowPriority.DeviceProject,
      // Strictly false: a hero without an order gives undefined here and gets no progress bubble.
      isWanted: (hero) => getOrder(hero)?.processComplete === false,
      build: showProgress,
    });
    const leading = new Bubbles<HeroActor>(layer, {
      path: 'business/actor/actor_speed_word',
      priority: E_HeadShowPriority.SpeakWord,
      // Needs a completed order, whereas the progress bubble needs an incomplete one, so a hero
      // qualifies for at most one of the two at a time.
      isWanted(hero) {
        const order = getOrder(hero);
        return !!order?.processComplete && order.moveToProjectStatus === LED;
      },
      build: (bubble) => say(bubble, '跟我来'),
    });
    // Takes away what no longer fits before it offers both kinds again. When processComplete turns
    // true while moveToProjectStatus is 1, the progress bubble goes and the call to follow may
    // come; once the status is no longer 1, that goes too.
    const update = (hero: HeroActor): void => {
      if (getOrder(hero)?.processComplete !== false) serving.remove(hero);
      if (getOrder(hero)?.moveToProjectStatus !== LED) leading.remove(hero);
      serving.show(hero);
      leading.show(hero);
    };
    const { HeroProcessDeviceProject, HeroGuideCustomer, VenueAddActor, VenueRemoveActor } = E_BIZWorldEvent;
    // Actors without a hero part must be left out: getOrder takes hero apart and would throw on
    // undefined.
    for (const event of [HeroProcessDeviceProject, HeroGuideCustomer, VenueAddActor])
      venue.on(event, layer, (actor: HeroActor) => void (actor.hero && update(actor)));
    venue.on(VenueRemoveActor, layer, (actor: HeroActor) => {
      serving.remove(actor);
      leading.remove(actor);
    });
    // Heroes who are in the venue before these listeners exist would otherwise have to wait for
    // their next event.
    for (const hero of venue.venue.getHeroValues()) update(hero);
  }

  /** He wants to introduce himself; a tap lets the story begin. `talked` comes when he has. */
  static addNeedTalk(hero: HeroActor, layer: BIZBaseLayer, talked: () => void): void {
    // Set by the first tap and never taken back. Without it a second tap would add another
    // listener, and talked could run twice for one conversation.
    let isTalking = false;
    const talk = (): void => {
      PlotActivateUtils.clickActive = true;
      // The constant is declared further down; that works because talk runs on a tap or an event,
      // when the declaration has been reached.
      const bubble = bubbles.get(hero);
      if (bubble && GuideWeak.inGuide) GuideWeak.mayBeComplete(bubble);
      if (isTalking) return;
      isTalking = true;
      IAsync.on(PLOT_FINISH_DIALOGUE_HERO, layer, () => {
        bubbles.remove(hero);
        talked();
        return true;
      });
    };
    const bubbles = new Bubbles<HeroActor>(layer, {
      path: 'ui/business/guest_progress_bg',
      dy: 12,
      ignoreVisibility: true,
      tap: talk,
      build(bubble) {
        fill(bubble, { icon: 'images/dynamic_icon/interact_event/250' });
        weakNode(bubble, [E_TaskType.HeroChat], { angle: 270, reveal: () => bringIntoView(hero) });
      },
    });
    hero.world.on(E_BIZWorldEvent.ClickUnRecruitHero, layer, ({ hero: tapped }: HeroActor) => void (tapped.unRecruit?.talkDone || talk()));
    bubbles.show(hero);
  }

  /** He could be won. */
  static addNeedRecruitTip(hero: HeroActor, layer: BIZBaseLayer): void {
    const build = (bubble: SceneNode): void => {
      const speak = (): void => say(bubble, MathUtils.pick(LINES));
      // Tied to the bubble, not to the layer. The direct call after it gives the first line at
      // once instead of after 6 seconds.
      ITimer.loop(NEXT_LINE_MS, bubble, speak);
      speak();
      const { id } = hero.hero.config;
      weakNode(bubble, [E_TaskType.RecruitHeroCount], { param: id, angle: 270, reveal: () => bringIntoView(hero) });
    };
    new Bubbles<HeroActor>(layer, { path: 'ui/business/oriented_tip_bg', dy: LOW, ignoreVisibility: true, build }).show(hero);
  }
}

/** The order that he has taken on. */
function getOrder({ hero }: HeroActor) {
  // The order must still be the one whose id he noted, and must name him as its worker; otherwise
  // the result is null, and callers fall back through ?. or ??.
  const { deviceProject: order, deviceProjectId, config } = hero;
  return order?.isSame(deviceProjectId) && order.heroProcessId === config.id ? order : null;
}

function showProgress(bubble: SceneNode, actor: HeroActor): void {
  animate(NodeUtils.need(bubble, 'icon'), [0.5, { by: { angle: 360 }, in: 0.3 }], { times: Infinity });
  const mask = NodeUtils.need(bubble, 'mask');
  // Measured once as the full height; each update takes its share of this, not of the mask's last
  // height.
  const { height } = NodeUtils.need(mask, 'bar');
  const update = (): void => {
    // With start 1000, need 4000 and gameTime 2000 the share is 0.25, so a bar 40 high shows 10.
    // Without an order both default to 0, and the test on need avoids 0 / 0 and shows the bar
    // full.
    const { heroProcessStartTime: start = 0, heroProcessNeedTime: need = 0 } = getOrder(actor) ?? {};
    mask.height = height * (need > 0 ? MathUtils.clamp((actor.world.gameTime - start) / need) : 1);
  };
  ITimer.frameLoop(1, bubble, update);
  update();
  guideNode('hero_process_project', bubble, undefined, actor.uniqId);
}
