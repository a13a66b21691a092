/*
 * Keeps one upload for each texture, made at its first `bind` and dropped when the texture is
 * freed. `bind` compares versions: another version fills the whole texture, while the same one
 * with a changed box sends only that box. Textures that cameras draw into also get a framebuffer
 * with a stencil, which `frameOf` hands out. `fill` and `refill` work on the texture bound to the
 * active slot, so `bind` binds first.
 */
import { assets } from '../assets/AssetStore';
import { type PixelBox, Texture } from '../assets/Texture';
import { RenderTexture } from './RenderTexture';

interface Upload {
  id: WebGLTexture;
  version: number;
  /** Of a texture that cameras draw into. */
  frame: WebGLFramebuffer | null;
  stencil: WebGLRenderbuffer | null;
}

/** The graphics memory's copies of the textures in use. */
export class GlTextures {
  private readonly uploads = new Map<Texture, Upload>();

  constructor(private readonly gl: WebGL2RenderingContext) {}

  /** Puts the texture into a slot, with its present picture. */
  bind(texture: Texture, slot: number): void {
    const { gl } = this;
    const upload = this.uploadOf(texture);
    gl.activeTexture(gl.TEXTURE0 + slot);
    gl.bindTexture(gl.TEXTURE_2D, upload.id);
    if (upload.version !== texture.version) this.fill(upload, texture);
    else if (texture.changed) this.refill(texture, texture.changed);
    // Both ways have sent the changed part by now; a full fill includes it.
    texture.changed = null;
  }

  frameOf(texture: RenderTexture): WebGLFramebuffer | null {
    this.bind(texture, 0);
    return this.uploadOf(texture).frame;
  }

  /**
   * After a lost context nothing of them is left: they are read and uploaded again when they are next drawn. So are those that were
   * only painted: browsers do that in the process that has ended.
   */
  forget(): void {
    // Nothing is deleted here, since the objects ended with their context.
    this.uploads.clear();
    for (const asset of assets.all()) if (asset instanceof Texture) asset.letGo();
  }

  private uploadOf(texture: Texture): Upload {
    const known = this.uploads.get(texture);
    if (known) return known;
    // Version -1 stands for nothing uploaded yet and leads to the first fill.
    const upload = { id: this.gl.createTexture(), version: -1, frame: null, stencil: null };
    this.uploads.set(texture, upload);
    texture.onFree.push(() => this.drop(texture));
    return upload;
  }

  private fill(upload: Upload, texture: Texture): void {
    const { gl } = this;
    upload.version = texture.version;
    for (const side of [gl.TEXTURE_WRAP_S, gl.TEXTURE_WRAP_T]) gl.texParameteri(gl.TEXTURE_2D, side, gl.CLAMP_TO_EDGE);
    // The default filter for shrinking expects mipmaps; without them the texture would be
    // incomplete and read as black.
    for (const filter of [gl.TEXTURE_MIN_FILTER, gl.TEXTURE_MAG_FILTER]) gl.texParameteri(gl.TEXTURE_2D, filter, gl.LINEAR);
    // Matches the blending in `GlScreen.draw`. The setting stays in the context, so a later
    // `refill` relies on it as well.
    gl.pixelStorei(gl.UNPACK_PREMULTIPLY_ALPHA_WEBGL, true);
    if (texture instanceof RenderTexture) this.addFrame(upload, texture);
    else if (texture.drawn) {
      // Most of a sheet is empty for long.
      this.allocate(texture);
      this.refill(texture, texture.drawn);
    } else if (texture.image) {
      gl.texImage2D(gl.TEXTURE_2D, 0, gl.RGBA, gl.RGBA, gl.UNSIGNED_BYTE, texture.image as TexImageSource);
      texture.letGo();
    } else {
      // One transparent pixel stands in while the picture is read. As the version is already
      // noted, later binds do not start the reading again until it changes.
      gl.texImage2D(gl.TEXTURE_2D, 0, gl.RGBA, 1, 1, 0, gl.RGBA, gl.UNSIGNED_BYTE, null);
      void assets.readAgain(texture);
    }
  }

  private allocate({ pixelWidth, pixelHeight }: Texture): void {
    const { gl } = this;
    gl.texImage2D(gl.TEXTURE_2D, 0, gl.RGBA, pixelWidth, pixelHeight, 0, gl.RGBA, gl.UNSIGNED_BYTE, null);
  }

  private refill({ image }: Texture, { left, top, right, bottom }: PixelBox): void {
    const { gl } = this;
    const skip = (pixels: number, rows: number): void => {
      gl.pixelStorei(gl.UNPACK_SKIP_PIXELS, pixels);
      gl.pixelStorei(gl.UNPACK_SKIP_ROWS, rows);
    };
    // The box lies at the same place in the image and in the texture: from 10, 20 to 40, 60 it
    // reads 30 by 40 pixels at 10, 20 and writes them there.
    skip(left, top);
    const [width, height] = [right - left, bottom - top];
    gl.texSubImage2D(gl.TEXTURE_2D, 0, left, top, width, height, gl.RGBA, gl.UNSIGNED_BYTE, image as TexImageSource);
    // These settings outlast the call; left as they are, they would shift the next upload of a
    // whole image.
    skip(0, 0);
  }

  private addFrame(upload: Upload, texture: Texture): void {
    const { gl } = this;
    this.allocate(texture);
    // A new version reuses both objects and only gives them storage of the new size. Colour and
    // stencil are sized alike, and masks need the stencil here as on the canvas.
    upload.frame ??= gl.createFramebuffer();
    upload.stencil ??= gl.createRenderbuffer();
    gl.bindFramebuffer(gl.FRAMEBUFFER, upload.frame);
    gl.framebufferTexture2D(gl.FRAMEBUFFER, gl.COLOR_ATTACHMENT0, gl.TEXTURE_2D, upload.id, 0);
    gl.bindRenderbuffer(gl.RENDERBUFFER, upload.stencil);
    gl.renderbufferStorage(gl.RENDERBUFFER, gl.DEPTH24_STENCIL8, texture.pixelWidth, texture.pixelHeight);
    gl.framebufferRenderbuffer(gl.FRAMEBUFFER, gl.DEPTH_STENCIL_ATTACHMENT, gl.RENDERBUFFER, upload.stencil);
  }

  private drop(texture: Texture): void {
    const upload = this.uploads.get(texture);
    // Nothing is left to delete when the texture is freed after `forget` without having been drawn
    // again.
    if (!upload) return;
    this.uploads.delete(texture);
    this.gl.deleteTexture(upload.id);
    this.gl.deleteFramebuffer(upload.frame);
    this.gl.deleteRenderbuffer(upload.stencil);
  }
}
