/*
 * Draws in a real browser and compares single pixels with the colours they should have, before and
 * after the graphics memory is lost. All tests share one page, whose frames run only when the
 * driver steps, so a typical check changes the scene, steps and reads the canvas at once.
 * Functions given to page.evaluate run on the page and take what they need from its globals. The
 * tests build on their order: each clears or puts back what would disturb the next, and the one
 * that loses the context for good comes last.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type OpenGame, openGame } from './openGame';

let opened: OpenGame;
beforeAll(async () => {
  opened = await openGame({ query: '?scene=hello', likePhones: true });
}, 60_000);
afterAll(() => opened?.close());

/**
 * Counted from the middle of the screen, with y upwards, in units of which two make one pixel; the
 * colour is written as 'red,green,blue'.
 */
type Place = [x: number, y: number, color: string];

/** Draws one thing after the other in the middle of the screen and names the places that have another colour than they should. */
async function drawAll(): Promise<string[]> {
  const {
    app,
    Atlas,
    Camera,
    Color,
    Drawing,
    Mask,
    Material,
    Mesh,
    RenderTexture,
    SceneNode,
    Sprite,
    SpriteFrame,
    Texture,
    TextLabel,
    Vector2,
  } = game;
  const stage = app.scene?.canvas as InstanceType<typeof SceneNode>;

  // Kept through both rounds, so the second one draws with textures that were made before the
  // loss.
  const made = new Map<string, InstanceType<typeof Texture>>();
  /** Colours from top to bottom, in equal stripes. */
  const texture = (...colors: string[]): InstanceType<typeof Texture> => {
    const known = made.get(colors.join());
    if (known) return known;
    const pen = document.createElement('canvas').getContext('2d') as CanvasRenderingContext2D;
    pen.canvas.width = pen.canvas.height = 100;
    colors.forEach((color, i) => {
      pen.fillStyle = color;
      // Two colours get 50 rows each, three get a third of the 100 rows each.
      pen.fillRect(0, (i * 100) / colors.length, 100, 100 / colors.length);
    });
    const one = new Texture();
    one.setPicture(100, 100, pen.canvas);
    made.set(colors.join(), one);
    return one;
  };
  const add = (at = stage, x = 0): InstanceType<typeof SceneNode> => {
    const node = new SceneNode();
    node.x = x;
    at.addChild(node);
    return node;
  };
  // The material is a copy, so a colour or point set for one drawing does not reach others that
  // use the same name.
  const picture = (color: string, material = '2d-sprite', node = add()): InstanceType<typeof Sprite> =>
    node.add(Sprite, {
      frame: new SpriteFrame(texture(color)),
      material: (Material.named(material) as InstanceType<typeof Material>).copy(),
    });
  const masked = (inverted: boolean): void => {
    const node = add();
    node.width = node.height = 50;
    // The ellipse has a radius of 25 and the picture inside reaches to 50. The place 23,23 is
    // about 32 from the middle: within the node's square, but outside the ellipse. That tells a
    // round mask from a square one.
    node.add(Mask, { shape: 'ellipse', inverted });
    picture('#f00', '2d-sprite', add(node));
  };

  const drawings: Record<string, [draw: () => unknown, ...Place[]]> = {
    plain: [() => picture('#f80'), [0, 0, '255,136,0'], [60, 0, '0,0,0']],
    'tinted and half transparent': [
      () => {
        const { node } = picture('#fff');
        node.color = new Color(255, 128, 0);
        // Half of 255. Over black, 255,128,0 becomes 128,64,0.
        node.opacity = 127.5;
      },
      [0, 0, '128,64,0'],
    ],
    grey: [() => picture('#f00', '2d-gray-sprite'), [0, 0, '76,76,76']],
    'flashing white': [() => picture('#400', '2d-flash_white-sprite'), [0, 0, '255,255,255']],
    'added to what lies below': [
      () => {
        // The green is 0,136,0; with 255,0,0 added it gives 255,136,0.
        picture('#080');
        picture('#f00').blend = 'add';
      },
      [0, 0, '255,136,0'],
    ],
    'in the place of what lies below': [
      () => {
        picture('#080');
        // 255 times 0.4 is 102, and nothing of the green below is left.
        picture('rgba(255, 0, 0, 0.4)').blend = 'replace';
      },
      [0, 0, '102,0,0'],
    ],
    'band of light': [
      () => {
        const { material } = picture('#040', '2d-flash-light');
        material.set('lightCenterPoint', new Vector2(0.5, 0.5));
        // The blue is added to 0,68,0 and gives 0,68,255. The band leans: it covers the middle and
        // 40,40, but not 40,-40.
        material.set('lightColor', new Color(0, 0, 255));
      },
      [0, 0, '0,68,255'],
      [40, 40, '0,68,255'],
      [40, -40, '0,68,0'],
    ],
    masked: [() => masked(false), [0, 0, '255,0,0'], [23, 23, '0,0,0'], [40, 0, '0,0,0']],
    'masked outside': [() => masked(true), [0, 0, '0,0,0'], [23, 23, '255,0,0'], [40, 0, '255,0,0']],
    'nine pictures at once': [
      () => {
        // The pictures are 100 wide and stand 60 apart, so each is alone only within 10 of its own
        // middle. The places are 5 left of the middle: for i = 3 that is x = 175, where the red
        // has to be 7 * 20 = 140. Each colour has a texture of its own.
        for (let i = 0; i < 9; i++) picture(`rgb(${i * 20}, 0, 200)`, '2d-sprite', add(stage, (i - 4) * 60));
      },
      ...[-4, -1, 3, 4].map((i): Place => [i * 60 - 5, 0, `${(i + 4) * 20},0,200`]),
    ],
    'pictures brought together in an atlas': [
      () => {
        const atlas = new Atlas();
        atlas.pack(
          new Map([
            ['a', texture('#f00')],
            ['b', texture('#00f')],
          ]),
        );
        // The two pictures meet at x = 0. The places lie 2 or 3 units from the edges, where a
        // frame cut wrongly from the atlas would show its neighbour or nothing.
        add(stage, -50).add(Sprite, { frame: atlas.frame('a') });
        add(stage, 50).add(Sprite, { frame: atlas.frame('b') });
      },
      [-98, 48, '255,0,0'],
      [-3, 0, '255,0,0'],
      [3, 0, '0,0,255'],
      [98, -48, '0,0,255'],
    ],
    'a camera’s picture, upright': [
      () => {
        const target = new RenderTexture(750, 1334);
        // This camera sees group 1 only and draws into the target instead of onto the screen.
        add().add(Camera, { depth: -2, groups: [1], target });
        const hidden = add(stage, 100);
        // Taken out of the screen's own view: 100,25 has to stay black, though the camera's
        // picture shows the node.
        hidden.groupIndex = 1;
        hidden.add(Sprite, { frame: new SpriteFrame(texture('#f00', '#00f')) });
        // The target is as large as the screen, so what stands at 100 in it appears at 100 - 200 =
        // -100.
        const shown = add(stage, -200);
        shown.add(Sprite, { frame: new SpriteFrame(target) });
        // The target's rows come out bottom up; turned over, red is on top again.
        shown.scaleY = -1;
      },
      [-100, 25, '255,0,0'],
      [-100, -25, '0,0,255'],
      [100, 25, '0,0,0'],
    ],
    'glow around a stripe': [
      () => {
        const { material } = picture('#000', '2d-glow-outer');
        // The picture just added is the last child. Its black frame gives way to a green stripe
        // between two clear ones.
        const [stripe] = stage.children.slice(-1);
        (stripe.get(Sprite) as InstanceType<typeof Sprite>).frame = new SpriteFrame(texture('transparent', '#0f0', 'transparent'));
        // The stripe ends about 17 from the middle: at 20 the glow is still there, weakened to 94,
        // and at 40 it is gone.
        material.set('glowColor', new Color(255, 0, 0));
      },
      [0, 0, '0,255,0'],
      [0, 20, '94,0,0'],
      [0, 40, '0,0,0'],
    ],
    'a character': [() => add().add(TextLabel, { text: '■', size: 100 }), [0, 0, '255,255,255'], [70, 0, '0,0,0']],
    'a triangle of a texture': [
      () => {
        const mesh = add().add(Mesh);
        mesh.material = (Material.named('unlit') as InstanceType<typeof Material>).copy();
        mesh.material.define('USE_DIFFUSE_TEXTURE', true);
        mesh.material.set('diffuseTexture', texture('#f00', '#00f'));
        mesh.points = [new Vector2(-50, -50), new Vector2(50, -50), new Vector2(-50, 50)];
        // The v of a texture runs downwards, so the upper corner has 0. The place -40,20 gets v =
        // 0.3 and is red, -40,-20 gets 0.7 and is blue, and 30,30 lies beyond the slanted side.
        mesh.uvs = [new Vector2(0, 1), new Vector2(1, 1), new Vector2(0, 0)];
        mesh.triangles = [0, 1, 2];
      },
      [-40, 20, '255,0,0'],
      [-40, -20, '0,0,255'],
      [30, 30, '0,0,0'],
    ],
    'a bent shape and its line': [
      () => {
        const drawing = add().add(Drawing, { fillColor: new Color(0, 0, 255), strokeColor: new Color(255, 0, 0), lineWidth: 10 });
        // The corner at 0,-20 bends the shape inwards. The place -15,-20 is inside and farther
        // from every side than half the line's width, -25,-50 is on the lower side, and 25,0 is
        // outside beyond the bend.
        for (const [x, y] of [
          [-50, -50],
          [50, -50],
          [0, -20],
          [0, 50],
        ])
          drawing.lineTo(x, y);
        drawing.close();
        drawing.fill();
        drawing.stroke();
      },
      [-15, -20, '0,0,255'],
      [-25, -50, '255,0,0'],
      [25, 0, '0,0,0'],
    ],
  };

  const canvas = document.querySelector('canvas') as HTMLCanvasElement;
  // Taken before the loss and kept, as a lost context gives out no extensions.
  const memory = canvas.getContext('webgl2')?.getExtension('WEBGL_lose_context');
  const event = (name: string): Promise<unknown> =>
    new Promise((seen) => canvas.addEventListener(name, () => setTimeout(seen), { once: true }));
  const pen = document.createElement('canvas').getContext('2d', { willReadFrequently: true }) as CanvasRenderingContext2D;
  Object.assign(pen.canvas, { width: canvas.width, height: canvas.height });
  const wrong: string[] = [];
  const check = (name: string, places: Place[]): void => {
    // The canvas is copied in the same task as the step, because the browser may empty a WebGL
    // canvas once it has put the page on the screen.
    driver.step();
    pen.drawImage(canvas, 0, 0);
    for (const [x, y, color] of places) {
      // Canvas rows count downwards, hence the minus. On a canvas of 375 by 667, the place 100,25
      // is read at 237.5 and 321.
      const [r, g, b] = pen.getImageData(canvas.width / 2 + x / 2, canvas.height / 2 - y / 2, 1, 1).data;
      if (`${r},${g},${b}` !== color) wrong.push(`${name} at ${x},${y}: ${r},${g},${b} instead of ${color}`);
    }
  };

  for (const when of ['', ', after the loss']) {
    for (const [name, [draw, ...places]] of Object.entries(drawings)) {
      // Clears the stage for the next drawing, but spares the cameras without a target, which show
      // the stage itself. A camera with a target came from a drawing and goes with it.
      for (const one of stage.children) if (!one.get(Camera) || one.get(Camera)?.target) one.destroy();
      draw();
      check(name + when, places);
    }
    // Everything is drawn again after the first loss. The second loss only ends the last round,
    // and the context is back when the function returns.
    memory?.loseContext();
    await event('webglcontextlost');
    memory?.restoreContext();
    await event('webglcontextrestored');
  }
  return wrong;
}

test('everything that can be drawn has its colours, also after the graphics memory was lost', async () => {
  expect(await opened.page.evaluate(drawAll)).toEqual([]);
  expect(opened.errors).toEqual([]);
}, 60_000);

/** The colours in the middle of drawings that are painted at one time; null for one that cannot be. */
async function paint(drawings: string[]): Promise<(string | null)[]> {
  const pen = document.createElement('canvas').getContext('2d') as CanvasRenderingContext2D;
  const { surface } = game.platform;
  // All are asked for before the first is done, so they can be painted together; Promise.all keeps
  // their order.
  const pictures = await Promise.all(drawings.map((one) => surface.decodePicture(new TextEncoder().encode(one), 20, 20)));
  return pictures.map((picture) => {
    if (!picture) return null;
    // One canvas serves all pictures, and a clear pixel would otherwise show the colour of the one
    // before.
    pen.clearRect(0, 0, 20, 20);
    pen.drawImage(picture as ImageBitmap, 0, 0);
    return pen.getImageData(10, 10, 1, 1).data.join();
  });
}

test('drawings that come together keep their places and the names of their parts, and a damaged one spoils no other', async () => {
  // Each fills far more than its own room.
  const drawing = (color: string): string =>
    `<svg xmlns="http://www.w3.org/2000/svg" width="10" height="10"><linearGradient id="a"><stop stop-color="${color}"/></linearGradient>
    <path d="M-90 -90H90V90H-90z" fill="url(#a)"/></svg>`;
  const [red, blue] = [drawing('#f00'), drawing('#00f')];
  const { page } = opened;
  // Both drawings call their gradient 'a' and paint far over their edges. If names or rooms got
  // mixed, one would show the other's colour.
  expect(await page.evaluate(paint, [red, blue])).toEqual(['255,0,0,255', '0,0,255,255']);
  // Cutting nine characters takes the closing quote of the fill and all after it, so this is no
  // longer valid XML.
  expect(await page.evaluate(paint, [red, blue.slice(0, -9), blue])).toEqual(['255,0,0,255', null, '0,0,255,255']);
  const unpainted = await page.evaluate(
    async (bytes) => {
      // As phones are whose memory for canvases is used up.
      const { OffscreenCanvas } = globalThis;
      const { getContext } = HTMLCanvasElement.prototype;
      // Both ways to a canvas are closed for this one call and opened again after it, as the later
      // tests draw on the same page.
      Object.assign(globalThis, { OffscreenCanvas: null });
      Object.assign(HTMLCanvasElement.prototype, { getContext: () => null });
      const picture = await game.platform.surface.decodePicture(new Uint8Array(bytes), 20, 20);
      Object.assign(globalThis, { OffscreenCanvas });
      Object.assign(HTMLCanvasElement.prototype, { getContext });
      return picture;
    },
    [...new TextEncoder().encode(red)],
  );
  expect(unpainted, 'an empty picture would stay').toBeNull();
});

/** The colour of a picture that a file brings: while memory has it, after a loss while its file can't be read, and when it can be. */
async function showLoaded(): Promise<string[]> {
  const { app, assets, Camera, SceneNode, Sprite, SpriteFrame } = game;
  const red = '<svg xmlns="http://www.w3.org/2000/svg" width="200" height="200"><path d="M0 0h200v200H0z" fill="#f00"/></svg>';
  let isThere = true;
  const { read } = assets.source;
  // Stands in for the file source and answers at once: with the drawing, or with null as for a
  // file that can't be read.
  assets.source.read = (_path, _kind, done) => done(isThere ? new TextEncoder().encode(red) : null);
  const until = async (test: () => unknown): Promise<void> => {
    // The page has no frames of its own, so each round makes one; the pause lets the browser
    // decode pictures in between.
    for (; !test(); driver.step()) await new Promise((done) => setTimeout(done, 20));
  };
  assets.load('red', 'frame', () => {});
  await until(() => assets.get('red', 'frame'));
  const frame = assets.get('red', 'frame') as InstanceType<typeof SpriteFrame>;
  const node = new SceneNode();
  node.add(Sprite, { frame });
  // The new node is added only after this, or it would be cleared away too.
  for (const one of app.scene?.canvas.children ?? []) if (!one.get(Camera)) one.destroy();
  app.scene?.canvas.addChild(node);

  const canvas = document.querySelector('canvas') as HTMLCanvasElement;
  const pen = document.createElement('canvas').getContext('2d') as CanvasRenderingContext2D;
  const seen = (): string => {
    driver.step();
    // Moved so that the middle of the screen falls on the pen's first pixel.
    pen.drawImage(canvas, -canvas.width / 2, -canvas.height / 2);
    // The expected colours have no ', in memory' behind them, so each also shows that the texture
    // has let go of its image.
    return `${pen.getImageData(0, 0, 1, 1).data.slice(0, 3)}${frame.texture?.image ? ', in memory' : ''}`;
  };
  const colors = [seen()];
  const memory = canvas.getContext('webgl2')?.getExtension('WEBGL_lose_context');
  const event = (name: string): Promise<unknown> =>
    new Promise((heard) => canvas.addEventListener(name, () => setTimeout(heard), { once: true }));
  isThere = false;
  memory?.loseContext();
  await event('webglcontextlost');
  memory?.restoreContext();
  await event('webglcontextrestored');
  // The file can't be read now, so the place stays black.
  colors.push(seen());
  isThere = true;
  // Each look makes a frame, and the reading is tried again until the red is back.
  await until(() => seen().startsWith('255'));
  // The next tests load real files through the same source.
  assets.source.read = read;
  return [...colors, seen()];
}

test('a loaded picture leaves memory when the graphics card has it, and is read again after a loss until it is there', async () => {
  expect(await opened.page.evaluate(showLoaded)).toEqual(['255,0,0', '0,0,0', '255,0,0']);
}, 30_000);

/** Letters, an icon that shares its sheet with others, and a picture that waits in memory until somebody shows it. */
async function showSheets(): Promise<void> {
  const { app, assets, Atlas, Camera, SceneNode, Sprite, SpriteFrame, TextLabel } = game;
  for (const one of app.scene?.canvas.children ?? []) if (!one.get(Camera)) one.destroy();
  const paths = ['images/uis/monopoly/res_icons', 'images/dynamic_icon/res/1024'];
  for (const path of paths) assets.load(path, 'any', () => {});
  // Loading goes on only while frames are stepped, so the wait makes them itself.
  for (; !paths.every((path) => assets.get(path)); driver.step()) await new Promise((done) => setTimeout(done, 20));
  const [icons, picture] = paths.map((path) => assets.get(path));
  const add = (name: string, x: number): InstanceType<typeof SceneNode> => {
    const node = new SceneNode(name);
    node.x = x;
    app.scene?.canvas.addChild(node);
    return node;
  };
  add('letter', -200).add(TextLabel, { text: '■', size: 100 });
  add('icon', 0).add(Sprite, { frame: icons instanceof Atlas ? icons.frame('1024') : null });
  const late = add('picture', 200);
  // Switched off before it gets its sprite, so no frame draws the picture and it stays in memory
  // until a test turns the node on.
  late.active = false;
  late.add(Sprite, { frame: picture instanceof SpriteFrame ? picture : null });
}

/** The names of the nodes at whose places something is to be seen. */
function seen(): string[] {
  driver.step();
  // A canvas has one context of a kind, so this is the one the engine draws with. It is read right
  // after the step, while the frame is still in it.
  const gl = document.querySelector('canvas')?.getContext('webgl2') as WebGL2RenderingContext;
  const pixel = new Uint8Array(4);
  return ['letter', 'icon', 'picture'].filter((name) => {
    // The letter at -200 is read at (375 - 200) / 2 = 87.5 on a canvas 375 wide.
    const x = (gl.drawingBufferWidth + driver.find(`Canvas/${name}`).x) / 2;
    gl.readPixels(x, gl.drawingBufferHeight / 2, 1, 1, gl.RGBA, gl.UNSIGNED_BYTE, pixel);
    // The background is black, so some red is enough to tell that something is there.
    return pixel[0] > 0;
  });
}

test('when the graphics process has ended, letters, icons and pictures in memory come back', async () => {
  const { page } = opened;
  await page.evaluate(showSheets);
  expect(await page.evaluate(seen)).toEqual(['letter', 'icon']);
  // Not awaited here: the listener has to be in place before the process ends, or the event could
  // be missed.
  const restored = page.evaluate(
    () => new Promise<void>((done) => document.querySelector('canvas')?.addEventListener('webglcontextrestored', () => done())),
  );
  const control = await page.context().browser()?.newBrowserCDPSession();
  // Whether the command gets an answer does not matter; the restored context is the sign to go on.
  void control?.send('Browser.crashGpuProcess').catch(() => {});
  await restored;
  // Shown for the first time only now, so the picture has to reach the new graphics process from
  // memory.
  await page.evaluate(() => (driver.find('Canvas/picture').active = true));
  await expect.poll(() => page.evaluate(seen), { timeout: 10_000 }).toEqual(['letter', 'icon', 'picture']);
}, 60_000);

test('a phone without memory for canvases shows icons, and letters as soon as it has some', async () => {
  const { page } = opened;
  await page.evaluate(() => {
    // An own property that hides the surface's method; deleting it below brings the method back.
    Object.assign(game.platform.surface, { sheet: () => null });
    // Letters and icons from earlier tests are thrown away, so both have to be made anew without
    // canvases.
    game.glyphs.clear(true);
    game.assets.release('images/uis/monopoly/res_icons', 'atlas');
  });
  await page.evaluate(showSheets);
  expect(await page.evaluate(seen)).toEqual(['icon']);
  await page.evaluate(() => Reflect.deleteProperty(game.platform.surface, 'sheet'));
  // Every poll steps a frame, which gives the letter another chance to be drawn.
  await expect.poll(() => page.evaluate(seen), { timeout: 10_000 }).toEqual(['letter', 'icon']);
}, 60_000);

test('the player is told when the browser gives no picture back, however long the page was in the background', async () => {
  const told = await opened.page.evaluate(() => {
    const buttons = (): number => document.querySelectorAll('button').length;
    // Nothing restores the context afterwards, so no test that draws can follow on this page.
    document.querySelector('canvas')?.getContext('webgl2')?.getExtension('WEBGL_lose_context')?.loseContext();
    // One frame that lasted a minute, as after a stay in the background, must not bring up the
    // button.
    driver.step(60_000);
    const soon = buttons();
    // A hundred frames of 100 ms make ten seconds of running time, after which exactly one button
    // is there.
    for (let i = 0; i < 100; i++) driver.step(100);
    return [soon, buttons()];
  });
  expect(told).toEqual([0, 1]);
});
