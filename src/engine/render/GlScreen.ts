/*
 * Uploads a frame's vertices and indices in one go, then draws its passes in order, each into the
 * canvas or a camera's texture. The vertex array and buffers bound in `setUp` stay bound, and
 * every draw call reads from them. Programs are built when an effect is first drawn and textures
 * are uploaded when first bound, so after a lost context both come back by themselves with the
 * next frames.
 */
import type { Color } from '../core/Color';
import type { Batch } from './Batch';
import { type Batcher, type Pass, VERTEX_WORDS } from './Batcher';
import { display } from './Display';
import { type Effect, effects } from './effects';
import { GlProgram } from './GlProgram';
import { GlTextures } from './GlTextures';

const VERTEX_BYTES = VERTEX_WORDS * 4;

/** Shows finished frames on a canvas, through WebGL 2. */
export class GlScreen {
  private readonly gl: WebGL2RenderingContext;
  private readonly textures: GlTextures;
  private readonly programs = new Map<Effect, GlProgram>();

  constructor(canvas: HTMLCanvasElement) {
    const gl = canvas.getContext('webgl2', { alpha: false, antialias: false, depth: false, stencil: true });
    if (!gl) throw new Error('This device offers no WebGL 2.');
    this.gl = gl;
    this.textures = new GlTextures(gl);
    // Without this the browser would not give the context back. The mini-game platform's canvas tells nothing.
    canvas.addEventListener?.('webglcontextlost', (event) => event.preventDefault());
    canvas.addEventListener?.('webglcontextrestored', () => {
      // The old uploads go first and the new state is set up next, so that listeners already find
      // a working context.
      this.textures.forget();
      this.setUp();
      display.onRestart.emit();
    });
    this.setUp();
  }

  /** False while the browser has taken the context away. */
  show(batcher: Batcher): boolean {
    const { gl } = this;
    if (gl.isContextLost()) return false;
    // WebGL counts this length in array elements, not bytes; only the filled start of the array is
    // sent.
    gl.bufferData(gl.ARRAY_BUFFER, batcher.floats, gl.STREAM_DRAW, 0, batcher.vertexCount * VERTEX_WORDS);
    gl.bufferData(gl.ELEMENT_ARRAY_BUFFER, batcher.indices, gl.STREAM_DRAW, 0, batcher.indexCount);
    gl.bindFramebuffer(gl.FRAMEBUFFER, null);
    // Blackens the whole canvas, also the bars beside `display.frame`, since clearing pays no heed
    // to the viewport.
    this.clear(null);
    for (let i = 0; i < batcher.passCount; i++) this.showPass(batcher.passes[i], batcher);
    return true;
  }

  /** Also after a lost context, when nothing of the old one is left. */
  private setUp(): void {
    const { gl } = this;
    this.programs.clear();
    gl.bindVertexArray(gl.createVertexArray());
    gl.bindBuffer(gl.ARRAY_BUFFER, gl.createBuffer());
    gl.bindBuffer(gl.ELEMENT_ARRAY_BUFFER, gl.createBuffer());
    for (const at of [0, 1, 2, 3]) gl.enableVertexAttribArray(at);
    // Has to match the order in which the floats are filled: two floats at byte 0, two at 8, four
    // bytes at 16 that arrive as 0 to 1, one float at 20.
    gl.vertexAttribPointer(0, 2, gl.FLOAT, false, VERTEX_BYTES, 0);
    gl.vertexAttribPointer(1, 2, gl.FLOAT, false, VERTEX_BYTES, 8);
    gl.vertexAttribPointer(2, 4, gl.UNSIGNED_BYTE, true, VERTEX_BYTES, 16);
    gl.vertexAttribPointer(3, 1, gl.FLOAT, false, VERTEX_BYTES, 20);
    gl.enable(gl.BLEND);
    gl.enable(gl.STENCIL_TEST);
  }

  private showPass({ camera, view, firstBatch, endBatch }: Pass, { batches }: Batcher): void {
    const { gl } = this;
    const { target, clear } = camera;
    if (target && !target.isValid) return;
    gl.bindFramebuffer(gl.FRAMEBUFFER, target ? this.textures.frameOf(target) : null);
    const { x, y, width, height } = display.frame;
    if (target) gl.viewport(0, 0, target.pixelWidth, target.pixelHeight);
    else gl.viewport(x, y, width, height);
    if (target || clear) this.clear(clear, !!target);
    // Starts empty in each pass, because each has its own view and a program keeps the one it was
    // last given.
    let last: GlProgram | null = null;
    for (let i = firstBatch; i < endBatch; i++) {
      const batch = batches[i];
      const program = this.programOf(batch.material?.effect ?? effects['2d-sprite']);
      if (program !== last) program.use(view);
      last = program;
      program.setMaterial(batch);
      this.draw(batch);
    }
  }

  private draw({ step, masks, replace, textures, textureCount, firstIndex, indexCount }: Batch): void {
    const { gl } = this;
    const isShown = step === 'test';
    gl.colorMask(isShown, isShown, isShown, isShown);
    // Only pixels whose stencil equals `masks` are touched. With 0, a raise turns 0 into 1 inside
    // the shape; a test with 1 then shows only there, and lowering with 1 brings back 0. Shapes
    // change the stencil alone, as their colours are masked off.
    gl.stencilFunc(gl.EQUAL, masks, 255);
    gl.stencilOp(gl.KEEP, gl.KEEP, isShown ? gl.KEEP : step === 'raise' ? gl.INCR : gl.DECR);
    // Colours come multiplied by their alpha, so the source counts in full; one with alpha 0 adds
    // its light to what lies below.
    gl.blendFunc(gl.ONE, replace ? gl.ZERO : gl.ONE_MINUS_SRC_ALPHA);
    for (let slot = 0; slot < textureCount; slot++) this.textures.bind(textures[slot], slot);
    // The offset is in bytes, 4 for each index: index 6 starts at 24.
    gl.drawElements(gl.TRIANGLES, indexCount, gl.UNSIGNED_INT, firstIndex * 4);
  }

  private clear(color: Color | null, isClear = false): void {
    const { gl } = this;
    // The mask applies to clearing too, and a mask's shape may have left it off.
    gl.colorMask(true, true, true, true);
    if (color) gl.clearColor(color.r / 255, color.g / 255, color.b / 255, color.a / 255);
    else gl.clearColor(0, 0, 0, isClear ? 0 : 1);
    gl.clear(gl.COLOR_BUFFER_BIT | gl.STENCIL_BUFFER_BIT);
  }

  private programOf(effect: Effect): GlProgram {
    let program = this.programs.get(effect);
    if (!program) this.programs.set(effect, (program = new GlProgram(this.gl, effect)));
    return program;
  }
}
