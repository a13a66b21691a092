import { Component } from '../core/Component';
import { Vector2 } from '../core/Vector2';
import type { Overlay } from '../platform/types';
import { display } from '../render/Display';

const low = new Vector2();
const high = new Vector2();

/** What edit boxes and web frames share: an element of the page that lies over the node's box and follows it. */
export abstract class PageElement<T extends Overlay = Overlay> extends Component {
  protected element: T | null = null;

  protected open(element: T): void {
    this.element = element;
    this.follow(element);
  }

  protected close(): void {
    const { element } = this;
    // Closing may take the keyboard away, which is reported to a box that knows of no element any more.
    this.element = null;
    element?.close();
  }

  override update(): void {
    if (this.element) this.follow(this.element);
  }

  private follow(element: Overlay): void {
    const { node } = this;
    const { width, height, anchorX, anchorY } = node;
    node.toWorld(low.set(-anchorX * width, -anchorY * height), low);
    node.toWorld(high.set((1 - anchorX) * width, (1 - anchorY) * height), high);
    const { frame, pixelHeight, pixelRatio } = display;
    const ratioY = frame.height / display.height;
    const top = pixelHeight - frame.y - high.y * ratioY;
    element.place(frame.x + low.x * pixelRatio, top, (high.x - low.x) * pixelRatio, (high.y - low.y) * ratioY);
  }
}
