/*
 * Links the common vertex shader with one effect's fragment shader and fills in the uniforms.
 * `use` makes the program current and sets the visible area; `setMaterial` writes to whichever
 * program is current, so `use` has to come before it. Both find their uniforms by name through
 * `at`, which keeps the answers.
 */
import type { Batch } from './Batch';
import { TEXTURES_PER_BATCH } from './Batch';
import type { Box } from './Box';
import type { Effect, MaterialValue } from './effects';
import { fragmentShader, vertexShader } from './shaders';

/** A compiled shader with its uniforms. */
export class GlProgram {
  private readonly program: WebGLProgram;
  private readonly uniforms = new Map<string, WebGLUniformLocation | null>();

  constructor(
    private readonly gl: WebGL2RenderingContext,
    effect: Effect,
  ) {
    const program = gl.createProgram();
    this.program = program;
    for (const [type, source] of [
      [gl.VERTEX_SHADER, vertexShader],
      [gl.FRAGMENT_SHADER, fragmentShader(effect)],
    ] as const) {
      const shader = gl.createShader(type);
      if (!shader) continue;
      gl.shaderSource(shader, source);
      gl.compileShader(shader);
      gl.attachShader(program, shader);
      // A lost context also reports a failed compilation, which says nothing about the source.
      if (DEVELOPMENT && !gl.getShaderParameter(shader, gl.COMPILE_STATUS) && !gl.isContextLost())
        throw new Error(`shader: ${gl.getShaderInfoLog(shader)}`);
    }
    gl.linkProgram(program);
    gl.useProgram(program);
    // Sampler n reads texture slot n. The program keeps these values, so setting them once while
    // it is current is enough.
    gl.uniform1iv(this.at('pictures'), [...Array(TEXTURES_PER_BATCH).keys()]);
  }

  use({ left, bottom, right, top }: Box): void {
    this.gl.useProgram(this.program);
    // Scales the box to the 2 units that clip space measures: a width of 750 gives 2 / 750.
    this.gl.uniform4f(this.at('view'), left, bottom, 2 / (right - left), 2 / (top - bottom));
  }

  /** Hands over what a shader of its own wants to know. */
  setMaterial({ material, toBox, part }: Batch): void {
    if (!material) return;
    const { gl } = this;
    gl.uniform3f(this.at('boxX'), toBox.a, toBox.c, toBox.tx);
    gl.uniform3f(this.at('boxY'), toBox.b, toBox.d, toBox.ty);
    gl.uniform4fv(this.at('part'), part);
    for (const name in material.values) this.setValue(this.at(name), material.values[name]);
  }

  private setValue(at: WebGLUniformLocation | null, value: MaterialValue): void {
    if (typeof value === 'number') this.gl.uniform1f(at, value);
    else if (!value) return;
    else if ('r' in value) this.gl.uniform4f(at, value.r / 255, value.g / 255, value.b / 255, value.a / 255);
    else if ('x' in value) this.gl.uniform2f(at, value.x, value.y);
  }

  private at(name: string): WebGLUniformLocation | null {
    let at = this.uniforms.get(name);
    // Null, for a name that the shader does not use, is kept too; only `undefined` means not asked
    // yet. WebGL ignores values set at null.
    if (at === undefined) this.uniforms.set(name, (at = this.gl.getUniformLocation(this.program, name)));
    return at;
  }
}
