/*
 * Builds the GLSL that draws batches. One vertex shader serves both kinds of fragment shader: the
 * plain one, where each vertex picks its texture and look, and one assembled around an effect's
 * own body, with its values declared as uniforms. Both share the head, whose `texel` reads the
 * batch's textures.
 */
import { TEXTURES_PER_BATCH } from './Batch';
import { type Effect, Look, type MaterialValue } from './effects';

/**
 * The mark packs two numbers: 18 gives slot 2 (18 & 15) and look 1 (18 >> 4), so a slot must stay
 * below 16.
 */
export const vertexShader = `#version 300 es
layout(location = 0) in vec2 inPlace;
layout(location = 1) in vec2 inUv;
layout(location = 2) in vec4 inTint;
layout(location = 3) in float inMark;
uniform vec4 view; // left and bottom, then 2 / width and 2 / height
out vec2 place;
out vec2 uv;
out vec4 tint;
flat out int slot;
flat out int look;
void main() {
  int mark = int(inMark);
  place = inPlace;
  uv = inUv;
  tint = inTint;
  slot = mark & 15;
  look = mark >> 4;
  gl_Position = vec4((inPlace - view.xy) * view.zw - 1.0, 0.0, 1.0);
}`;

// Samplers can be chosen by constant numbers only.
const cases = Array.from({ length: TEXTURES_PER_BATCH }, (_, slot) => `    case ${slot}: return texture(pictures[${slot}], at);`).join(
  '\n',
);

const head = `#version 300 es
precision highp float;
precision highp int;
uniform sampler2D pictures[${TEXTURES_PER_BATCH}];
in vec2 place;
in vec2 uv;
in vec4 tint;
flat in int slot;
flat in int look;
out vec4 result;
vec4 texel(vec2 at) {
  switch (slot) {
${cases}
  }
  return vec4(1.0);
}`;

/**
 * Colours are premultiplied, so white at half opacity is 0.5 in all four channels; hence the alpha
 * is copied into rgb.
 */
const plain = `${head}
void main() {
  vec4 color = texel(uv) * tint;
  if (look == ${Look.Gray}) color.rgb = vec3(dot(color.rgb, vec3(0.299, 0.587, 0.114)));
  if (look == ${Look.White}) color.rgb = vec3(color.a);
  result = color;
}`;

/** Null for values that stay outside the shader. */
function typeOf(value: MaterialValue): string | null {
  // Must come before the test for null: a 0, like the first `lineWidth`, is falsy and would lose
  // its uniform.
  if (typeof value === 'number') return 'float';
  if (!value) return null;
  if ('r' in value) return 'vec4';
  return 'x' in value ? 'vec2' : null;
}

export function fragmentShader({ shader, values }: Effect): string {
  if (!shader) return plain;
  const uniforms = Object.entries(values).map(([name, value]) => (typeOf(value) ? `uniform ${typeOf(value)} ${name};` : ''));
  // `boxToUv` comes from how uv and box place change between neighbouring pixels, so `picture` can
  // turn a step in the box into one in the texture. Outside `part` it gives transparency, not a
  // neighbour's pixels.
  return `${head}
${uniforms.join('\n')}
uniform vec3 boxX;
uniform vec3 boxY;
uniform vec4 part;
vec2 boxPlace;
mat2 boxToUv;
float across;
float opacity;
vec4 inPart(vec2 there) {
  bool isInside = all(greaterThanEqual(there, part.xy)) && all(lessThanEqual(there, part.zw));
  return isInside ? texel(there) : vec4(0.0);
}
vec4 picture(vec2 at) {
  return inPart(uv + boxToUv * (at - boxPlace));
}
vec4 effect(vec2 at, vec4 color) {${shader}
}
void main() {
  boxPlace = vec2(dot(boxX, vec3(place, 1.0)), dot(boxY, vec3(place, 1.0)));
  boxToUv = mat2(dFdx(uv), dFdy(uv)) * inverse(mat2(dFdx(boxPlace), dFdy(boxPlace)));
  across = uv.x;
  opacity = tint.a;
  result = effect(boxPlace, inPart(uv) * tint);
}`;
}
