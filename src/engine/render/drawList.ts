import type { SceneNode } from '../core/SceneNode';
import { componentName } from '../core/settings';
import { type Batcher, type Trace, VERTEX_WORDS } from './Batcher';

/** One piece of a frame that can be seen, in drawing order. */
export interface DrawItem {
  node: SceneNode;
  /** The component's registered name. */
  kind: string;
  texture: string;
  text?: string;
  material: string;
  blend: string;
  /** 0xAARRGGBB of the first vertex. */
  color: number;
  /** Left, bottom, right, top in the world. */
  box: [number, number, number, number];
  /** As they go to the display, see `VERTEX_WORDS`. */
  vertices: Float32Array;
  batch: number;
  /** How many masks it lies in. */
  masks: number;
  /** The camera's depth. */
  camera: number;
}

/** What a traced batcher collected last, for tests. */
export function drawList(batcher: Batcher): DrawItem[] {
  return batcher.traces.slice(0, batcher.traceCount).map((trace) => item(trace, batcher));
}

function item({ component, texture, opacity, firstVertex, endVertex, batch, pass }: Trace, batcher: Batcher): DrawItem {
  const vertices = batcher.floats.slice(firstVertex * VERTEX_WORDS, endVertex * VERTEX_WORDS);
  const xs = vertices.filter((_, at) => at % VERTEX_WORDS === 0);
  const ys = vertices.filter((_, at) => at % VERTEX_WORDS === 1);
  const word = batcher.words[firstVertex * VERTEX_WORDS + 4];
  const alpha = component.blend === 'add' ? opacity : (word >>> 24) / 255;
  const part = (shift: number): number => Math.min(255, Math.round(((word >>> shift) & 255) / (alpha || 1)));
  const text = (component as { text?: unknown }).text;
  return {
    node: component.node,
    kind: componentName(component),
    texture: texture?.path ?? '',
    ...(typeof text === 'string' && { text }),
    material: component.material.name,
    blend: component.blend,
    color: ((Math.round(alpha * 255) << 24) | (part(0) << 16) | (part(8) << 8) | part(16)) >>> 0,
    box: [Math.min(...xs), Math.min(...ys), Math.max(...xs), Math.max(...ys)],
    vertices,
    batch,
    masks: batcher.batches[batch]?.masks ?? 0,
    camera: batcher.passes[pass]?.camera.depth ?? 0,
  };
}

/** One line for each item: kind, node, picture or text, box. */
export function drawnText(items: readonly DrawItem[]): string {
  return items
    .map(
      ({ kind, node, texture, text, box }) =>
        `${kind} ${pathOf(node)} ${text === undefined ? texture : JSON.stringify(text)} [${box.map(Math.round)}]`,
    )
    .join('\n');
}

function pathOf(node: SceneNode): string {
  return `${node.parent ? pathOf(node.parent) : ''}/${node.name}`;
}
