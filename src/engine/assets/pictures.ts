// Reads pictures and atlases.
import { platform } from '../platform/platform';
import type { AtlasData } from './Atlas';
import { Atlas } from './Atlas';
import { pictureHeader } from './pictureHeader';
import { registerReader } from './readers';
import { SpriteFrame } from './SpriteFrame';
import { Texture } from './Texture';

/** Longest side of a painted drawing. */
const MAX_PIXELS = 2048;

// The texture goes out empty and is filled in two steps: its size as soon as the header is read,
// its image after decoding.
registerReader('texture', (reading) => {
  const texture = new Texture();
  reading.bytes((bytes) => {
    const header = pictureHeader(bytes);
    if (!header) {
      reading.fail(`not a picture: ${reading.path}`);
      return;
    }
    const { type, width, height } = header;
    texture.setPicture(width, height);
    const { surface } = platform;
    // Without a canvas the size is all a texture gets, and the load ends without waiting.
    if (!surface.canvas) return;
    // Drawings are painted at the screen's density, but no side passes the limit: 1000x500 at
    // density 3 gets min(3, 2.048) and becomes 2048x1024. Bitmaps keep their own pixels.
    const scale = type === 'image/svg+xml' ? Math.min(Texture.density, MAX_PIXELS / Math.max(width, height)) : 1;
    const [pixelWidth, pixelHeight] = [Math.round(width * scale), Math.round(height * scale)];
    // Taken before decoding starts, so that the load stays open until the promise settles its
    // result; a null image calls it too, after the failure.
    const ready = reading.wait();
    surface.decodePicture(bytes, pixelWidth, pixelHeight).then((image) => {
      if (image) texture.setPicture(width, height, image, pixelWidth, pixelHeight);
      else reading.fail(`the picture cannot be read: ${reading.path}`);
      ready();
    });
  });
  return texture;
});

registerReader('frame', (reading) => {
  const frame = new SpriteFrame();
  reading.need(reading.path, 'texture', (texture) => {
    if (texture instanceof Texture) frame.texture = texture;
  });
  return frame;
});

registerReader('atlas', (reading) => {
  const atlas = new Atlas();
  // Without a slash `lastIndexOf` gives -1, so the folder is empty. Only `picture` is relative to
  // it; the paths in `pictures` are used as they stand.
  const folder = reading.path.slice(0, reading.path.lastIndexOf('/') + 1);
  reading.text((text) => {
    const data: AtlasData = JSON.parse(text);
    if (data.picture)
      reading.need(folder + data.picture, 'texture', (texture) => {
        if (texture instanceof Texture) atlas.cut(texture, data);
      });
    const pictures = new Map<string, Texture>();
    const names = Object.entries(data.pictures ?? {});
    for (const [name, path] of names)
      reading.need(
        path,
        'texture',
        (texture) => {
          if (texture instanceof Texture) pictures.set(name, texture);
          // Answers come in any order, so packing waits for the last one. An answer that is no
          // texture is not counted and holds packing back.
          if (pictures.size === names.length) atlas.pack(pictures, reading.path);
        },
        // Of one that is also shown alone, the graphics card may have the only picture.
        true,
      );
  });
  return atlas;
});
