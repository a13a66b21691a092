import type { SpriteFrame } from '../assets/SpriteFrame';
import { Color } from '../core/Color';
import { Component } from '../core/Component';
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

  /** What code has added. Copies begin without it. */
  listener: { readonly isUsed: boolean; click(touch: NodeTouch): void } | null = null;
  override readonly takesTouches = true;

  private isPressed = false;
  private isHovered = false;
  /** The target and its size before the press. */
  private pressed: { node: SceneNode; scaleX: number; scaleY: number } | null = null;

  override onLoad(): void {
    const { node } = this;
    node.on('mouse-enter', () => this.hover(true), this);
    node.on('mouse-leave', () => this.hover(false), this);
  }

  override onShow(): void {
    this.showLook();
  }

  override onHide(): void {
    this.isHovered = false;
    this.endPress();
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

  /** Without a use it leaves the finger to the button around it; switched off it keeps it, and does nothing. */
  override takesPress(touch: NodeTouch): boolean {
    return this.isShown && this.isUsed && this.node.holds(touch);
  }

  override startPress(): void {
    if (!this.interactable) return;
    this.isPressed = true;
    if (this.transition === 'scale') {
      const node = this.target ?? this.node;
      this.pressed = { node, scaleX: node.scaleX, scaleY: node.scaleY };
      node.scaleX *= this.zoom;
      node.scaleY *= this.zoom;
    }
    this.showLook();
  }

  override endPress(): boolean {
    const { isPressed, pressed } = this;
    this.isPressed = false;
    this.pressed = null;
    if (pressed) {
      pressed.node.scaleX = pressed.scaleX;
      pressed.node.scaleY = pressed.scaleY;
    }
    this.showLook();
    return isPressed;
  }

  override click(touch: NodeTouch): void {
    if (!this.interactable) return;
    this.act();
    runLinks(this.clicks, touch);
    this.listener?.click(touch);
  }

  protected get isUsed(): boolean {
    return this.clicks.length > 0 || !!this.listener?.isUsed;
  }

  /** What a click does, before anybody is called. */
  protected act(): void {}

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
