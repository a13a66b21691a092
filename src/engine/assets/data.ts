// Reads data files and fonts.
import { platform } from '../platform/platform';
import { Asset } from './Asset';
import { registerReader } from './readers';

export class JsonAsset extends Asset {
  json: unknown = null;
}

export class BytesAsset extends Asset {
  bytes = new Uint8Array();
}

export class FontAsset extends Asset {
  /** The name under which texts are drawn with it. */
  family = '';
}

// The asset is returned before its content is needed; json stays null until the text has been
// parsed.
registerReader('json', (reading) => {
  const asset = new JsonAsset();
  reading.text((text) => {
    asset.json = JSON.parse(text);
  });
  return asset;
});

registerReader('bytes', (reading) => {
  const asset = new BytesAsset();
  reading.bytes((bytes) => {
    asset.bytes = bytes;
  });
  return asset;
});

registerReader('font', (reading) => {
  const font = new FontAsset();
  // Each run of other characters than letters, digits and underscores becomes one hyphen:
  // ui/main.ttf gives ui-main-ttf.
  font.family = reading.path.replace(/\W+/g, '-');
  reading.bytes((bytes) => {
    // Without a canvas the font isn't loaded, but its family is set.
    if (!platform.surface.canvas) return;
    // Taken before loading starts; ready is called after a failed load too, once fail has reported
    // it.
    const ready = reading.wait();
    platform.surface.loadFont(font.family, bytes).then((loaded) => {
      if (!loaded) reading.fail(`the font cannot be read: ${reading.path}`);
      ready();
    });
  });
  return font;
});
