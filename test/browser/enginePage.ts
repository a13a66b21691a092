// The release's program, which also tells what a player of this engine gets.
import './noteErrors';
import { find } from '../../bench/start/page';
import { EditBox, platform, Texture } from '../../src/engine';
import { GlTextures } from '../../src/engine/render/GlTextures';

const WHITE = '<svg xmlns="http://www.w3.org/2000/svg" width="8" height="8"><path d="M0 0h8v8H0z" fill="#fff" fill-opacity=".25"/></svg>';

const boxIn = (row: string) => find(row)?.child('input')?.get(EditBox);

Object.assign(globalThis, {
  /** What the game knows of the text in a box. */
  textIn: (row: string) => boxIn(row)?.text,
  empty: (row: string) => void Object.assign(boxIn(row) ?? {}, { text: '' }),

  /** A pixel of a translucent white drawing, as the graphics processor has it. */
  async whitePixel(): Promise<number[]> {
    const texture = new Texture();
    texture.setPicture(8, 8, await platform.surface.decodePicture(new TextEncoder().encode(WHITE)));
    const gl = document.createElement('canvas').getContext('webgl2') as WebGL2RenderingContext;
    new GlTextures(gl).bind(texture, 0);
    gl.bindFramebuffer(gl.FRAMEBUFFER, gl.createFramebuffer());
    gl.framebufferTexture2D(gl.FRAMEBUFFER, gl.COLOR_ATTACHMENT0, gl.TEXTURE_2D, gl.getParameter(gl.TEXTURE_BINDING_2D), 0);
    const pixel = new Uint8Array(4);
    gl.readPixels(4, 4, 1, 1, gl.RGBA, gl.UNSIGNED_BYTE, pixel);
    return [...pixel];
  },
});
