// Cards of heroes as agents of customer events.
import { Loader } from '../../api/io/Loader';
import { Skeleton } from '../../api/nodes/ani/Skeleton';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { CDHeroBase, CDLableId } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { type SceneNode, TextLabel } from '../../engine';
import { CEAgentLevel } from '../../shared/excel_extend/hero';
import { GameIconUtils } from './GameIconUtils';
import { GameItemUtils } from './GameItemUtils';

/** Backgrounds of labels. */
const [LOCKED, EARNED] = [0, 1];
/** The agent's level that brings each label. */
const UNLOCKED_AT = [2, 3, 3];
const SLOW = 0.5;

/**
 * showItem fills a whole card and calls showTag for its labels; showTag also works alone on a box
 * of labels, for previews.
 */
export class HeroAgentItemUtils {
  static showItem(card: SceneNode, heroId: number, withTags = false): void {
    const tags = NodeUtils.need(card, 'tag');
    tags.active = withTags;
    if (withTags) HeroAgentItemUtils.showTag(tags, heroId);
    const score = NodeUtils.getChildByName(card, 'score');
    if (score) GameItemUtils.showScoreSpr(score, heroId);

    const hero = MyServer.sdPlayer.heroMgr.getHero(heroId);
    // A hero that the player does not own counts with experience 0 and star level 0, so his card
    // can still be drawn.
    NodeUtils.need(card, 'agent_level', TextLabel).text = `${CEAgentLevel.getLevelByExp(hero?.heroAgent.experience ?? 0)}`;
    NodeUtils.need(card, 'agent_name', TextLabel).text = CDHeroBase.getData(heroId)?.name ?? '';
    Loader.loadDynamicSprite(card, GameIconUtils.getAgentQuality(hero?.starLevel ?? 0, 1));
    Loader.loadDynamicSprite(NodeUtils.need(card, 'agent_name_box'), GameIconUtils.getAgentQuality(hero?.starLevel ?? 0, 2));

    const stage = NodeUtils.need(card, 'agent');
    const url = GameIconUtils.getHeroSkeletonUrl(heroId);
    // A card that is filled again may wait for another hero by now.
    awaited.set(stage, url);
    Skeleton.createAsync(
      url,
      (figure) => {
        // Figures may arrive in another order than they were asked for. If the card was filled for
        // one hero and then another, the first hero's address no longer matches and his figure is
        // dropped.
        if (!figure || awaited.get(stage) !== url) return;
        // The former figure stays until the new one is here, and two requests for the same hero
        // leave just one.
        stage.clearChildren();
        stage.addChild(figure);
        figure.play('Stand', true, SLOW);
      },
      stage,
    );
  }

  /** Labels that the agent has still to earn say so; a preview tells the level that brings them. */
  static showTag(box: SceneNode, heroId: number, isPreview = false): void {
    const labels = CDHeroBase.getData(heroId)?.agentLabel ?? [];
    const agent = MyServer.sdPlayer.heroMgr.getHero(heroId)?.heroAgent;
    // A hero without labels leaves the slots as they were.
    if (!labels.length) return;
    // At most three slots are used, one for each entry of UNLOCKED_AT. With two labels the third
    // slot is hidden.
    for (const [i, slot] of box.children.slice(0, UNLOCKED_AT.length).entries()) {
      slot.active = i < labels.length;
      if (!slot.active) continue;
      // An earned label shows its name even in a preview. Otherwise a preview of the first slot
      // names level 2, the others level 3.
      const hasIt = (agent?.getTag(labels[i]) ?? 0) > 0;
      const locked = isPreview ? `${UNLOCKED_AT[i]}级解锁` : '未解锁';
      NodeUtils.need(slot, 'tag_name', TextLabel).text = hasIt ? (CDLableId.getData(labels[i])?.label ?? '') : locked;
      Loader.loadDynamicSprite(slot, GameIconUtils.getAgentTagBg(hasIt ? EARNED : LOCKED));
    }
  }
}

/**
 * The address each stage asked for last. Weak keys let discarded cards go.
 */
const awaited = new WeakMap<SceneNode, string | null>();
