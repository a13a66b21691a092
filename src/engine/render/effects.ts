import type { Texture } from '../assets/Texture';
import { Color } from '../core/Color';
import { Vector2 } from '../core/Vector2';

export type MaterialValue = number | Color | Vector2 | Texture | null;

/** Ways to draw that cost nothing extra: each vertex says which one it wants, so that greyed and normal pictures share a batch. */
export const Look = { Plain: 0, Gray: 1, White: 2 } as const;

/** What stands behind a material's name. */
export interface Effect {
  look: number;
  /** The properties with their first values; numbers, colours and points reach the shader under the same names. */
  values: Readonly<Record<string, MaterialValue>>;
  /**
   * Body of the GLSL function `vec4 effect(vec2 at, vec4 color)` for effects with a shader of their own. `at` runs from 0 to 1
   * within the node's box, downwards in y; `color` is what the plain shader would draw there, `picture(at)` the bare picture at
   * any place, `opacity` the node's, `across` the distance from the middle of a drawn line. Colours are premultiplied.
   */
  shader?: string;
  /** The value that tells how far a picture's effect reaches beyond it, as a part of its size. */
  reach?: string;
}

const plain = (look: number, values: Effect['values'] = {}): Effect => ({ look, values });

const flashLight = `
  float angle = radians(lightAngle);
  float away = abs(dot(at - lightCenterPoint, vec2(sin(angle), cos(angle))));
  float light = 1.0 - smoothstep(0.0, max(lightWidth, 0.001) * 0.5, away);
  return vec4(min(color.rgb + lightColor.rgb * light * color.a, color.a), color.a);`;

const glowOuter = `
  vec2 reach = glowColorSize / vec2(imgWidth, imgHeight);
  float found = 0.0;
  for (int ring = 1; ring <= 4; ring++) {
    for (int step = 0; step < 12; step++) {
      float angle = radians(30.0 * float(step) + 15.0 * float(ring));
      float alpha = picture(at + reach * 0.25 * float(ring) * vec2(cos(angle), sin(angle))).a;
      found += alpha >= glowThreshold ? 1.25 - 0.25 * float(ring) : 0.0;
    }
  }
  float glow = min(found / 15.0, 1.0) * glowColor.a * opacity;
  return color + vec4(glowColor.rgb, 1.0) * glow * (1.0 - color.a);`;

const graphicsBloom = `
  float away = lineWidth > 0.0 ? min(abs(across) * 2.0 / lineWidth, 1.0) : 0.0;
  return vec4(mix(color.rgb, vec3(color.a), 0.6 * pow(1.0 - away, 4.0)), color.a) * (1.0 - away * away);`;

const white = new Color(255, 255, 255);

/** All materials, by the name that code and prefabs use. */
export const effects = {
  '2d-sprite': plain(Look.Plain),
  '2d-label': plain(Look.Plain),
  '2d-skeleton': plain(Look.Plain),
  '2d-graphics': plain(Look.Plain),
  '2d-gray-sprite': plain(Look.Gray),
  '2d-gray-label': plain(Look.Gray),
  '2d-gray-skeleton': plain(Look.Gray),
  '2d-gray-graphics': plain(Look.Gray),
  '2d-flash_white-sprite': plain(Look.White),
  '2d-flash_white-label': plain(Look.White),
  '2d-flash_white-skeleton': plain(Look.White),
  '2d-flash_white-graphics': plain(Look.White),
  'mesh-texture': plain(Look.Plain, { texture: null }),
  unlit: plain(Look.Plain, { diffuseTexture: null, diffuseColor: white }),
  '2d-flash-light': {
    look: Look.Plain,
    values: { lightColor: new Color(147, 147, 147), lightAngle: 45, lightWidth: 0.2, lightCenterPoint: new Vector2(0, 0) },
    shader: flashLight,
  },
  '2d-glow-outer': {
    look: Look.Plain,
    values: { glowColor: white, glowColorSize: 0.1, glowThreshold: 0.8, imgWidth: 1, imgHeight: 1 },
    shader: glowOuter,
    reach: 'glowColorSize',
  },
  '2d-graphics-bloom': { look: Look.Plain, values: { lineWidth: 0 }, shader: graphicsBloom },
} satisfies Readonly<Record<string, Effect>>;
