// Heroes who have just come: each makes an entrance, then all stand together. Whoever was there before has become pieces.
import { AudioMgr } from '../../api/audio/AudioMgr';
import { IAsync } from '../../api/event/IAsync';
import { Loader } from '../../api/io/Loader';
import { Skeleton } from '../../api/nodes/ani/Skeleton';
import { blockFirstTaps } from '../../api/nodes/utils/blockTaps';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { Page } from '../../api/nodes/wnd/Page';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { ITimer } from '../../api/timer/ITimer';
import { CDAgentRecord, CDHeroBase, CDItemType } from '../../data/excel';
import { animate, type SceneNode, TextLabel } from '../../engine';
import { SDHero } from '../../shared/server_data/SDHero';
import { tapAnywhere } from '../kit/closable';
import { GameIconUtils, resIcon } from '../utils/GameIconUtils';
import { GameItemUtils } from '../utils/GameItemUtils';
import { GameParamUtils } from '../utils/GameParamUtils';

/**
 * Brings heroes onto a stage one after the other and then shows a card for each of them together.
 * `initPrefabUI` builds the cards at once but keeps them hidden, and starts with `showNext`, which
 * is called again by a tap or, through `stand`, when the time is up. The end of the list and the
 * skip button both dispatch SHOW_RESULT, upon which `showResult` stops the stage and uncovers the
 * cards. CHANGE_BG carries the star count that picks the background. The callback and the update
 * of the owned heroes wait for `destroy`.
 */
const SHOW_RESULT = 'EVENT_Show_Have_Hero_Result_WndGetHeroReward';
const CHANGE_BG = 'EVENT_Change_Bg_Spr_WndGetHeroReward';

/**
 * Adds both events to the typed list of events, so that the compiler checks what is sent with
 * them: nothing for the first, a star count for the second.
 */
declare module '../../api/event/events' {
  interface GameEvents {
    [SHOW_RESULT]: [];
    [CHANGE_BG]: [star: number];
  }
}

const PICTURES = 'images/uis/draw_card';
/**
 * Counts for heroes without a star count of their own. Whatever lies above it gets the special
 * background and card.
 */
const COMMON_STAR = 5;
/** From here on ids stand for a hero's pieces. */
const PIECES = 10_000;
const CARD_GAP = 10;
/** A single card has the whole stage. */
const LONE_CARD = 2;
/** How long a hero stays on the stage unless the player goes on. */
const ENTRANCE_MS = 2500;

export class WndGetHeroReward extends PrefabUIWnd {
  override fullScreen = true;
  private heroList: number[] = [];
  /**
   * Runs parallel to `heroList`: the same index means the same hero.
   */
  private starArr: readonly number[] | null = null;
  private cb: ((ok: true) => unknown) | null = null;
  /**
   * Index in `heroList` of the hero on the stage. It begins at -1 because `showNext` counts up
   * before it reads.
   */
  private shown = -1;
  /**
   * How long the present hero has stood so far; `showNext` sets it back with each new one.
   */
  private stoodMs = 0;
  /** Begins with the heroes who stand together. */
  isRevealed = false;

  override init(heroes: readonly number[], stars: readonly number[] | null = null, callback: ((ok: true) => unknown) | null = null): void {
    // An id such as 10023 is exchanged for that of the hero, while 23 stays as it is. Everything
    // after this, from names to skeletons, is looked up by hero id.
    this.heroList = heroes.map((id) => (id > PIECES ? SDHero.getHeroId(id) : id));
    this.starArr = stars;
    this.cb = callback;
    this.loadUIPrefab('ui/com/get_hero_reward', null, false);
  }

  override isSingle(): boolean {
    return false;
  }

  override initPrefabUI(node: SceneNode): void {
    // Both listeners have to be in place before the last lines of this method, which already
    // dispatch one of the two events.
    IAsync.on(CHANGE_BG, node, (star) => {
      Loader.loadDynamicSprite(this.need('bg'), `${PICTURES}/${star > COMMON_STAR ? 'bg_limit' : 'ck_bg'}`);
    });
    IAsync.on(SHOW_RESULT, node, () => this.showResult());
    const result = this.need('have_hero_result');
    result.active = false;
    this.buildResult();
    tapAnywhere(this, result, () => this.close());
    this.click('get_hero_show', () => this.showNext(), 'none');
    this.click('btn_skip', () => IAsync.dispatch(SHOW_RESULT));
    // With a single hero there is nothing to skip; a tap on the stage leads to the cards just as
    // well.
    this.need('btn_skip').active = this.heroList.length > 1;
    // The loop belongs to the stage node, which is why clearing that node's timers in `showResult`
    // ends it.
    ITimer.frameLoop(1, this.need('get_hero_show'), () => this.stand());
    if (this.isRevealed) IAsync.dispatch(SHOW_RESULT);
    else this.showNext();
  }

  private starOf(index: number): number {
    // Covers both a missing list of stars and one that is shorter than the list of heroes.
    return this.starArr?.[index] ?? COMMON_STAR;
  }

  // ---- the entrances ----

  private showNext(): void {
    // Past the end the id is undefined and the cards take over. With one hero the first call shows
    // index 0, and the second finds nothing at index 1.
    const id = this.heroList[++this.shown];
    if (!id) {
      IAsync.dispatch(SHOW_RESULT);
      return;
    }
    const stage = this.need('get_hero_show');
    IAsync.dispatch(CHANGE_BG, this.starOf(this.shown));
    NodeUtils.need(stage, 'name', TextLabel).text = CDHeroBase.getData(id)?.name ?? '';
    NodeUtils.need(stage, 'pet_phrase', TextLabel).text = CDAgentRecord.getData(id)?.petPhrase ?? '';
    GameItemUtils.showScoreSpr(NodeUtils.need(stage, 'score'), id);
    NodeUtils.need(stage, 'mark_new').active = isNew(id);
    const figure = NodeUtils.need(stage, 'figure');
    figure.clearChildren();
    const { shown } = this;
    Skeleton.createAsync(
      GameIconUtils.getHeroSkeletonUrl(id),
      (hero) => {
        // The skeleton may arrive after the player has gone on. It is then dropped, or it would
        // join the next hero on the stage.
        if (!hero || this.shown !== shown) return;
        figure.addChild(hero);
        hero.play('Stand');
        animate(figure, [{ set: { scale: 0 } }, { to: { scale: 1.8 }, in: 0.35, ease: 'backOut' }]);
      },
      figure,
    );
    AudioMgr.playEffect('reward');
    this.stoodMs = 0;
  }

  /** An entrance waits for the player while he looks at what lies over it. */
  private stand(): void {
    if (this.activeInHierarchy && Page.isWndInTop(WndGetHeroReward, null)) this.stoodMs += ITimer.frameDt;
    // With frames of 16 the limit of 2500 is reached in the 157th. When no hero is left,
    // `showNext` does not set the time back, but `showResult` has then ended this loop.
    if (this.stoodMs >= ENTRANCE_MS) this.showNext();
  }

  // ---- all together ----

  private buildResult(): void {
    const list = this.need('hero_list');
    const template = this.need('hero_card_node');
    list.clearChildren();
    if (this.heroList.length === 1) list.scale = LONE_CARD;
    // Fewer cards than fill a row stand in the middle.
    list.width = Math.min(list.width, this.heroList.length * (template.width + CARD_GAP) - CARD_GAP);
    // The index links a hero with his star count, so neither list may be reordered or filtered on
    // its own.
    for (const [i, id] of this.heroList.entries()) {
      const card = NodeUtils.instantiate(template);
      card.active = true;
      card.y = 0;
      list.addChild(card);
      fillCard(card, id, this.starOf(i));
    }
  }

  private showResult(): void {
    // Cards close on a tap, and without this one still meant for the stage could put them away at
    // once.
    blockFirstTaps(this);
    const stage = this.need('get_hero_show');
    // Ends the frame loop. Otherwise it would go on calling `showNext` behind the cards.
    ITimer.clearAll(stage);
    stage.active = false;
    this.need('have_hero_result').active = true;
    // One special hero is enough for the special background: stars of 5, 6 and 5 send 6, and if
    // none is above 5, the common 5 is sent.
    IAsync.dispatch(CHANGE_BG, this.starArr?.find((star) => star > COMMON_STAR) ?? COMMON_STAR);
  }

  override destroy(): boolean {
    // A second call must neither report to the caller again nor repeat the update below.
    if (this.destroyed) return false;
    const { cb } = this;
    // Cleared before the call, so that a callback that leads back here does not run twice.
    this.cb = null;
    cb?.(true);
    // Left until now because `isNew` compares with this list; updated earlier, it would take the
    // new mark from heroes still to be shown.
    GameParamUtils.updateOwnHeroes();
    return super.destroy();
  }
}

/** The player record has him already; what counts is whether the player has seen him. */
const isNew = (heroId: number): boolean => !GameParamUtils.ownHeroIdArr.includes(heroId);

/**
 * Fills one copy of the card template. The new mark and the box with pieces exclude each other: a
 * hero whom the player has seen before shows what he was turned into.
 */
function fillCard(card: SceneNode, heroId: number, star: number): void {
  Loader.loadDynamicSprite(card, `${PICTURES}/${star > COMMON_STAR ? 'ka_hero2' : 'ka_hero'}`);
  Loader.loadDynamicSprite(NodeUtils.need(card, 'hero'), GameIconUtils.getHeroDrawingSpr(heroId));
  Loader.loadDynamicSprite(NodeUtils.need(card, 'camp'), GameIconUtils.getHeroCamp(heroId, 'ka'));
  NodeUtils.need(card, 'name', TextLabel).text = CDHeroBase.getData(heroId)?.name ?? '';
  GameItemUtils.showScoreSpr(NodeUtils.need(card, 'score'), heroId);
  GameItemUtils.updateStarLayout(NodeUtils.need(card, 'hero_star_list'), heroId, null, star);
  NodeUtils.need(card, 'mark_new').active = isNew(heroId);

  const pieces = NodeUtils.need(card, 'piece_box');
  pieces.active = !isNew(heroId);
  // For a new hero the nodes of the hidden box are left unfilled.
  if (!pieces.active) return;
  const pieceId = SDHero.getHeroPieceId(heroId);
  const piece = NodeUtils.need(pieces, 'piece');
  Loader.loadDynamicSprite(piece, GameIconUtils.getItemQualityBg(CDItemType.getData(pieceId)?.quality ?? 1));
  Loader.loadDynamicSprite(NodeUtils.need(piece, 'icon'), resIcon(pieceId));
  // Star counts above 6 are looked up as 6, so 8 gives the same number of pieces as 6.
  NodeUtils.need(pieces, 'piece_num', TextLabel).text = `x${SDHero.getHeroToPieceCount(Math.min(star, COMMON_STAR + 1))}`;
}
