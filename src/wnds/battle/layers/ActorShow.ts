// One picture of the battle: an actor, or an effect that lies on a zone, goes along with an actor or sticks to one. It comes into the
// scene with its art and moves with the pass over all views (showPass). What it shows never changes the battle.

import { Loader } from '../../../api/io/Loader';
import { RADIAN_TO_ANGLE } from '../../../api/math/MathUtils';
import { Ani } from '../../../api/nodes/ani/Ani';
import { atlasPath } from '../../../api/nodes/ani/atlases';
import { Skeleton } from '../../../api/nodes/ani/Skeleton';
import { MyImage } from '../../../api/nodes/MyImage';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../../api/timer/ITimer';
import { ApiUtils } from '../../../api/utils/ApiUtils';
import { assign } from '../../../api/utils/assign';
import { SBDBase } from '../../../data/RecordBase';
import { type SBDActor, SBDActorShowConfig, SBDWarnZone } from '../../../data/struct_battle';
import { art, Prefab, type SceneNode } from '../../../engine';
import { E_ActorShowType, E_BattleConfig, E_BDActorEvent, E_BulletType, E_ImageExtendType } from '../../../shared/enums';
import { prepareAni } from './aniPlays';
import { giveBack, takeIdle } from './aniPool';
import type { BattleLogicLayer } from './BattleLogicLayer';
import { giveStandBack, type Stand, takeStand } from './stands';

const { None, FixWidth, FixHeight, FixAll, FixScale } = E_ImageExtendType;
const { PERCENT_BASE } = E_BattleConfig;
/** How long pictures that end by themselves stay. */
const PICTURE_MS = 618;
const ANI_ATTEMPTS = 4;
const ANI_RETRY_MS = 100;
const FIGURE_RETRY_MS = 300;
const NOBODY = [] as const;

export class ActorShow extends SBDBase {
  /** Stands where the actor or the effect is, on the layer of its kind. Place, depth, opacity and turning actors are its matter. */
  readonly showNode: SceneNode;
  /** Fits the art to its zone and turns with it. */
  readonly scaleRotationNode: SceneNode;
  /** Left to the motions of effects. */
  readonly tweenNode: SceneNode;
  readonly showConfig: SBDActorShowConfig;
  /** The art, once it is there. */
  sysNode: SceneNode | null = null;
  destroyed = false;
  /** It moves with the view of the actor that it sticks to. */
  isStuck = false;
  /** World time since it was made, as far as it could be seen. */
  age = 0;
  /** How far `advance` moves the art on. As an argument it would become an object for each figure and frame. */
  unplayed = 0;
  autoRotateWithFollowRadian = false;
  autoRotateAngleOffset = 0;
  /** The zone begins at its place; the art lies on its middle. */
  followZoneRectToMiddle = false;
  /** Height of an effect above the ground. */
  posZ = 0;
  /** Factors of its size. */
  readonly scaleList: number[] = [];
  zIndexOffset = 0;
  /** Client time of the last blow, 0 when its flash is over. */
  lastHitFlashWhiteTime = 0;
  /** Art comes looking to the right: it turns once without waiting for a reason. */
  hasTurned = false;
  /** The dying have begun to vanish. */
  isVanishing = false;
  /** What the actor will look like when its art has come. */
  private next: ActorShow | null = null;
  private followed: SBDWarnZone | SBDActor | null = null;
  private followedId = 0;
  private lastZoneUpdateTime = 0;
  private aniPoolKey = '';
  private readonly stand: Stand;
  /** Who waits for the art. */
  private waiting: ((art: SceneNode) => unknown)[] | null = null;

  /** Takes a copy of the configuration. Nothing is seen before `showActor`. */
  constructor(
    readonly layer: BattleLogicLayer,
    config: SBDActorShowConfig,
    readonly actor: SBDActor | null = null,
  ) {
    super();
    this.resetProperty();
    this.stand = takeStand();
    this.showNode = this.stand.show;
    this.scaleRotationNode = this.stand.fit;
    this.tweenNode = this.stand.tween;
    this.showNode.opacity = 0;
    this.showConfig = cloneShowConfig(config);
    if (actor?.bullet) this.fitBullet(actor.bullet.zone, actor.bullet.showFollowZone, actor.bullet.bulletType);
  }

  get skeleton(): Skeleton | null {
    return this.sysNode instanceof Skeleton ? this.sysNode : null;
  }

  get ani(): Ani | null {
    return this.sysNode instanceof Ani ? this.sysNode : null;
  }

  destroy(): void {
    if (this.destroyed) return;
    this.destroyed = true;
    this.next?.destroy();
    if (this.ani && this.aniPoolKey) giveBack(this.aniPoolKey, this.ani);
    // Others may know the nodes of an actor; those of an effect are its own.
    if (this.actor) this.showNode.destroy();
    else giveStandBack(this.stand);
    this.showConfig.destroy();
    // Ends its timers and its listening.
    this.resetProperty(true);
  }

  /** Ends when the art of the next view is there, unless yet another one was wanted meanwhile. */
  replaceBy(next: ActorShow, take: () => void): void {
    this.next?.destroy();
    this.next = next;
    next.whenShown(() => {
      take();
      this.next = null;
      this.destroy();
    });
  }

  // ---- following ----

  /** Goes along with a zone or an actor until that ends. */
  follow(followed: SBDWarnZone | SBDActor): void {
    this.followed = followed;
    this.followedId = followed.uniqId;
  }

  /** To where the followed one is now; false when it follows nobody. */
  catchUp(): boolean {
    const { followed, showNode } = this;
    if (!followed) return false;
    if (!followed.isSame(this.followedId)) {
      this.followed = null;
      return false;
    }
    showNode.x = followed.x;
    showNode.y = followed.y;
    if (!(followed instanceof SBDWarnZone)) return true;
    const { rect, radian, showRadian, zoneUpdate } = followed;
    if (this.autoRotateWithFollowRadian) {
      this.scaleRotationNode.angle = this.autoRotateAngleOffset + (radian + showRadian) * RADIAN_TO_ANGLE;
    }
    if (this.followZoneRectToMiddle && rect && !rect.middle) {
      showNode.x += (Math.cos(radian) * rect.w) / 2;
      showNode.y += (Math.sin(radian) * rect.w) / 2;
    }
    if (zoneUpdate !== this.lastZoneUpdateTime) this.updateWithZone(followed);
    return true;
  }

  // ---- size ----

  /** As large as the zone, as far as the configuration asks for it. */
  updateWithZone(zone: SBDWarnZone): void {
    setConfigWidthHeight(zone, this.showConfig);
    this.lastZoneUpdateTime = zone.zoneUpdate;
    this.fixWidthHeight();
  }

  private fitBullet(zone: SBDWarnZone, followsZone: boolean, bulletType: E_BulletType): void {
    const { w = 0, h = 0 } = zone.rect ?? {};
    if (w <= 0 && h <= 0) return;
    const stretched = w > 0 && h > 0 ? FixScale : w > 0 ? FixWidth : FixHeight;
    const isBubble = bulletType === E_BulletType.Weapon_PaoPaoQiang_Big;
    this.showConfig.imageExtendType = isBubble ? FixAll : followsZone ? stretched : FixHeight;
    this.updateWithZone(zone);
  }

  /** The manifest knows the size of art that is still to come. */
  private fixWidthHeight(): void {
    const { showConfig, sysNode, scaleRotationNode } = this;
    const { type, url, setWidth, setHeight, scaleX, scaleY, fixScale } = showConfig;
    if (type === E_ActorShowType.PrefabNode) {
      if (!sysNode) return;
      sysNode.width = setWidth;
      sysNode.height = setHeight;
      return;
    }
    const declared = sysNode ? null : art.get(type === E_ActorShowType.Animation ? atlasPath(url) : url)?.size;
    const width = sysNode?.width || declared?.[0] || 0;
    const height = sysNode?.height || declared?.[1] || 0;
    let across = setWidth && width > 0 ? setWidth / width : 1;
    let up = setHeight && height > 0 ? setHeight / height : 1;
    if (fixScale) across = up = Math.min(across, up);
    scaleRotationNode.scaleX = showConfig.setWidthScale = across * (scaleX || 1);
    scaleRotationNode.scaleY = showConfig.setHeightScale = up * (scaleY || 1);
  }

  // ---- art ----

  /** At once, when the art is there already. */
  whenShown(use: (art: SceneNode) => unknown): void {
    if (this.sysNode) use(this.sysNode);
    else (this.waiting ??= []).push(use);
  }

  /** Asks for the art. A picture that is loaded may come at once, so the view has to know by now what it lies on. */
  showActor(): void {
    const { type, url } = this.showConfig;
    if (type === E_ActorShowType.Image) this.loadImage(url);
    else if (type === E_ActorShowType.Animation) this.loadAni(url, ANI_ATTEMPTS);
    else if (type === E_ActorShowType.Skeleton) this.loadFigure(url);
    else if (type === E_ActorShowType.PrefabNode) this.showPrefab(url);
    else if (type !== E_ActorShowType.None) ApiUtils.logError(`unknown show config in actor show with type = ${type}.`);
  }

  private loadImage(url: string): void {
    const image = new MyImage();
    const done = (ok: boolean): void => {
      if (ok && !this.destroyed) this.defaultSet(image);
      else image.destroy();
    };
    Loader.loadDynamicSprite(image, url, done, null, false);
  }

  private loadAni(url: string, attempts: number): void {
    const action = getDefaultAction(this.showConfig);
    if (this.actor?.monster) {
      this.aniPoolKey = `${url}_${action}`;
      const idle = takeIdle(this.aniPoolKey);
      if (idle) {
        this.playAni(idle);
        return;
      }
    }
    Ani.createAsync(
      url,
      action,
      (ani) => {
        if (this.destroyed) return;
        if (ani) this.playAni(ani);
        else if (this.actor && attempts > 1) ITimer.once(ANI_RETRY_MS, this, () => this.loadAni(url, attempts - 1));
      },
      this.layer,
    );
  }

  private playAni(ani: Ani): void {
    const { loop, aniYoyo } = this.showConfig;
    ani.setPassiveUpdate();
    ani.setYoYo(aniYoyo);
    prepareAni(this.showConfig.url, ani);
    ani.play(loop);
    this.defaultSet(ani);
  }

  private loadFigure(url: string): void {
    Skeleton.createAsync(
      url,
      (figure) => {
        if (this.destroyed) return;
        if (figure) {
          const { action, loop } = this.showConfig;
          const first = action || ['Stand', 'Idle'].find((name) => figure.actionNameList.includes(name));
          figure.setPassiveUpdate();
          if (first) figure.play(first, loop <= 0);
          this.defaultSet(figure);
        } else if (this.actor) {
          ApiUtils.logError(`reload skeleton url = ${url}.`);
          ITimer.once(FIGURE_RETRY_MS, this, () => this.loadFigure(url));
        }
      },
      this.layer,
    );
  }

  private showPrefab(url: string): void {
    Loader.loadRes(url, 'prefab', (_error, prefab) => {
      if (prefab instanceof Prefab && !this.destroyed) this.defaultSet(NodeUtils.instantiate(prefab));
    });
  }

  private defaultSet(node: SceneNode): void {
    const { actor, layer, showNode, showConfig, age } = this;
    const { logicScale, rotateAngle, layerZIndex, delay } = showConfig;
    const isMirroredX = showConfig.scaleX < 0 ? -1 : 1;
    const isMirroredY = showConfig.scaleY < 0 ? -1 : 1;
    this.sysNode = node;
    node.scale = (logicScale || 1) * ((actor?.monster?.config.scale || PERCENT_BASE) / PERCENT_BASE);
    node.x = showConfig.dx * this.reach() * isMirroredX;
    node.y = showConfig.dy * isMirroredY;
    this.fixWidthHeight();
    node.angle = rotateAngle;
    this.setAnchor(node, isMirroredX, isMirroredY);
    this.tweenNode.addChild(node, 1);
    if (layerZIndex && showNode.parent !== layer.layers[layerZIndex]) layer.layers[layerZIndex].addChild(showNode);
    if (actor) assign(showNode, { x: actor.x, y: actor.y });
    if (showConfig.autoDestroy) this.endByItself();
    // It plays since it was asked for.
    this.unplayed = age - delay;
    if (age > delay) this.advance();
    for (const use of this.waiting ?? NOBODY) use(node);
    actor?.dispatch(E_BDActorEvent.ShowResLoaded, node);
  }

  /** Attacks are drawn for the usual reach: the offset of art that is stretched to a longer one grows with it. */
  private reach(): number {
    const { connectActor, setWidth } = this.showConfig;
    if (!setWidth || !this.followed) return 1;
    const usual = connectActor?.hero?.config.attackDistance || connectActor?.player?.weapon.config?.attackDistance;
    return usual ? setWidth / usual : 1;
  }

  private setAnchor(node: SceneNode, signX: number, signY: number): void {
    const { anchorSet, anchorX, anchorY, humanoid } = this.showConfig;
    const isAni = node instanceof Ani;
    if (anchorSet === 1 || anchorSet === 3) {
      node.anchorX = anchorX;
      // Animations draw around their middle whatever their anchor is.
      if (isAni) node.x += (0.5 - anchorX) * node.width * signX;
    }
    if (anchorSet === 2 || anchorSet === 3) {
      node.anchorY = anchorY;
      if (isAni) node.y += (0.5 - anchorY) * node.height * signY;
    }
    if (!humanoid || !(node instanceof MyImage)) return;
    node.anchorY = 0;
    node.y = -(node.height / 2) * node.scaleY;
  }

  /** By the clock of the battle, whether somebody looks or not. An animation that repeats for ever never ends. */
  private endByItself(): void {
    const { showConfig, ani, skeleton, age } = this;
    const { stayTime, delay, timeScale } = showConfig;
    const played = ani ? ani.getPlayDuration() : skeleton ? skeleton.getPlayDuration() : PICTURE_MS;
    const ms = stayTime || played / (timeScale || 1);
    if (ms > 0) ITimer.once(ms + delay - age, this, this.destroy, null, this.layer.worldTimer);
  }

  advance(): void {
    const speed = this.showConfig.timeScale || 1;
    const { ani } = this;
    if (ani) {
      ani.stepMs = this.unplayed * speed;
      ani.update();
    } else this.skeleton?.passiveUpdate(this.unplayed * speed);
  }
}

/** The action of a frame animation: it is named like its group, unless the configuration says otherwise. */
export const getDefaultAction = ({ action, url }: SBDActorShowConfig): string => action || url.slice(url.lastIndexOf('/') + 1);

function cloneShowConfig(config: SBDActorShowConfig): SBDActorShowConfig {
  const copy = SBDActorShowConfig.create();
  for (let i = 0; i < SBDActorShowConfig.index.EnumCount; i++) copy.setV(i, config.getV(i));
  return copy;
}

/** A sector is measured from its tip to its arc, and along its chord. */
function setConfigWidthHeight({ rect, circle, arc }: SBDWarnZone, config: SBDActorShowConfig): void {
  const fit: number = config.imageExtendType;
  if (fit === None) return;
  const r = circle?.r ?? arc?.r ?? 0;
  const sector = arc && arc.angle < 360 ? arc.angle / RADIAN_TO_ANGLE : 0;
  if (fit !== FixHeight) config.setWidth = rect?.w ?? (sector ? r : 2 * r);
  if (fit !== FixWidth) config.setHeight = rect?.h ?? 2 * r * (sector ? Math.sin(sector / 2) : 1);
  if (fit === FixScale) config.fixScale = true;
}
