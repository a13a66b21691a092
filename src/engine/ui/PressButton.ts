import type { SpriteFrame } from '../assets/SpriteFrame';
import { Color } from '../core/Color';
import { Component } from '../core/Component';
import { hooks } from '../core/hooks';
import { type EventLink, runLinks } from '../core/links';
import type { NodeTouch } from '../core/NodeTouch';
import type { SceneNode } from '../core/SceneNode';
import { registerComponent, type SettingKind } from '../core/settings';
import { Sprite } from '../render/Sprite';
import { watched } from './watched';

type Look = 'normal' | 'pressed' | 'hover' | 'disabled';

/** Makes a node pressable, shows the press and reports clicks. */
export class PressButton extends Component {
  static override settings: Readonly<Record<string, SettingKind>> = {
    transition: ['none', 'color', 'sprite', 'scale'],
    zoom: 'number',
    target: 'node',
    interactable: 'flag',
    normalColor: 'color',
    pressedColor: 'color',
    hoverColor: 'color',
    disabledColor: 'color',
    normalFrame: 'frame',
    pressedFrame: 'frame',
    hoverFrame: 'frame',
    disabledFrame: 'frame',
    clicks: 'links',
  };

  declare transition: 'none' | 'color' | 'sprite' | 'scale';
  /** Size of the target while it is pressed, as a part of its own. */
  zoom = 0.95;
  /** What shows the press; null for the button's own node. */
  declare target: SceneNode | null;
  declare interactable: boolean;
  declare normalColor: Color;
  declare pressedColor: Color;
  declare hoverColor: Color;
  declare disabledColor: Color;
  /** Frames that are missing leave the picture as it is. */
  declare normalFrame: SpriteFrame | null;
  declare pressedFrame: SpriteFrame | null;
  declare hoverFrame: SpriteFrame | null;
  declare disabledFrame: SpriteFrame | null;
  /** Called with the touch of each click. */
  clicks: EventLink[] = [];

  private isPressed = false;
  private isHovered = false;
  /** The target and its size before the press. */
  private pressed: { node: SceneNode; scaleX: number; scaleY: number } | null = null;
  private unwatch: (() => void) | null = null;

  override onLoad(): void {
    const { node } = this;
    node.on('touch-start', this.press, this);
    node.on('touch-end', this.release, this);
    node.on('touch-cancel', this.release, this);
    node.on('mouse-enter', () => this.hover(true), this);
    node.on('mouse-leave', () => this.hover(false), this);
  }

  override onShow(): void {
    this.showLook();
  }

  override onHide(): void {
    this.isHovered = false;
    this.lift();
  }

  showLook(): void {
    if (!this.isShown || this.transition === 'none' || this.transition === 'scale') return;
    const look: Look = !this.interactable ? 'disabled' : this.isPressed ? 'pressed' : this.isHovered ? 'hover' : 'normal';
    const target = this.target ?? this.node;
    if (this.transition === 'color') target.color = this[`${look}Color`];
    else {
      const frame = this[`${look}Frame`];
      const sprite = target.get(Sprite);
      if (frame && sprite) sprite.frame = frame;
    }
  }

  /** What a click does, before its links are called. */
  protected click(_touch: NodeTouch): void {}

  private press(touch: NodeTouch): void {
    if (!this.interactable || !this.isShown || this.isPressed || !touch.target.isValid) return;
    this.isPressed = true;
    // A touched child that is destroyed passes no end on, unless that is on its way already.
    this.unwatch = hooks.nodeEnd.add((node) => {
      if (node === touch.target && touch.type !== 'touch-end') this.lift();
    });
    if (this.transition === 'scale') {
      const node = this.target ?? this.node;
      this.pressed = { node, scaleX: node.scaleX, scaleY: node.scaleY };
      node.scaleX *= this.zoom;
      node.scaleY *= this.zoom;
    }
    this.showLook();
  }

  private release(touch: NodeTouch): void {
    if (!this.isPressed) return;
    this.lift();
    if (!touch.isClick || !this.interactable) return;
    this.click(touch);
    runLinks(this.clicks, touch);
  }

  private lift(): void {
    this.isPressed = false;
    this.unwatch?.();
    this.unwatch = null;
    if (this.pressed) {
      const { node, scaleX, scaleY } = this.pressed;
      this.pressed = null;
      node.scaleX = scaleX;
      node.scaleY = scaleY;
    }
    this.showLook();
  }

  private hover(on: boolean): void {
    this.isHovered = on;
    this.showLook();
  }
}

watched(
  PressButton,
  {
    transition: 'scale',
    target: null,
    interactable: true,
    normalColor: Color.WHITE,
    pressedColor: new Color(211, 211, 211),
    hoverColor: Color.WHITE,
    disabledColor: new Color(124, 124, 124),
    normalFrame: null,
    pressedFrame: null,
    hoverFrame: null,
    disabledFrame: null,
  },
  (button) => button.showLook(),
);
registerComponent('PressButton', PressButton, { word: 'button' });
