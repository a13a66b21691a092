// Rain, snow, storm, wind and sun. The venues are large, so one drop or flake of the weather is a whole handful.
import { filesIn, halo, path, picture, repeat, scatter, stroke } from './scenery';

/**
 * The number k goes into the arguments of scatter, so that xue1 to xue6 don't all repeat one
 * arrangement.
 */
const flakes = (k: number): string =>
  picture(300, 300, [
    repeat(6, (i) => {
      // For k = 2 and i = 3 this asks for scatter(21, 268), scatter(17, 267) and scatter(5, 6).
      // The 16 in front leaves room for the arms of the star, which reach 12 to the side and 10 up
      // and down.
      const [x, y, r] = [16 + scatter(k * 9 + i, 268), 16 + scatter(k * 7 + i, 267), 5 + scatter(k + i, 6)];
      // Only the first flake, i = 0, is a star: three strokes that cross at x,y. It ignores r,
      // which sizes the round ones.
      return i
        ? `<circle cx="${x}" cy="${y}" r="${r * 0.8}" fill="#fff" fill-opacity=".9"/>`
        : stroke(`M${x - 12} ${y}h24M${x - 6} ${y - 10}l12 20M${x + 6} ${y - 10}l-12 20`, '#fff', 4);
    }),
  ]);

/**
 * Both yun and light use this outline in pictures of 500 by 220, so the two shapes coincide when
 * laid over each other. A change here has to fit both.
 */
const CLOUD = 'M70 210q-66-10-46-70 14-34 56-30 6-70 84-66 50-54 120-10 70-20 96 50 70-4 80 54 40 62-40 72z';

/**
 * In rays each beam widens from 8 at the top to 44 at the bottom. Their starts lie 14 apart above
 * and 84 apart below, so they fan out, while the gradient fades them to nothing. In gust the
 * height of strands and leaves follows from i alone: strands start at 60 to 780, leaves at 40 to
 * 808, spread over the 900 of the picture.
 */
export const weatherFiles = (): Record<string, string> =>
  filesIn('images/business/weather', {
    yu1: picture(450, 350, [
      repeat(24, (i) => stroke(`M${6 + scatter(i, 438)} ${4 + scatter(i, 310)}v${16 + scatter(i, 14)}`, '#e6f4ff', 1.8, 0.8)),
    ]),
    yu2: picture(420, 220, [
      repeat(5, (i) => stroke(`M${10 + scatter(i, 360)} ${14 + scatter(i, 190)}a18 6 0 1 0 36 0a18 6 0 1 0-36 0`, '#e6f4ff', 2.5, 0.8)),
    ]),
    ...Object.fromEntries([1, 2, 3, 4, 5, 6].map((k) => [`xue${k}`, flakes(k)])),
    yun: picture(500, 220, [path(CLOUD, '#6a7390'), stroke('M110 120q10-50 64-46M210 56q44-26 80 6', '#fff', 9, 0.25)]),
    light: picture(500, 220, [path(CLOUD, '#fff6c8', 0)]),
    lightening: picture(110, 420, [path('M60 4L14 170h42L20 300h36L34 414l66-170H62l40-130H60L88 4z', '#fff3a0', 4)]),
    gaoguang: picture(400, 400, [halo(200, 200, 200, 200, '#fffbe0', 1)]),
    veil: picture(8, 8, ['<path d="M0 0h8v8H0z" fill="#fff"/>']),
    rays: picture(350, 410, [
      '<linearGradient id="a" x2="0" y2="1"><stop stop-color="#fff6c8" stop-opacity=".4"/><stop offset="1" stop-color="#fff6c8" stop-opacity="0"/></linearGradient>',
      repeat(4, (i) => `<path d="M${270 + 14 * i} 0h8L${70 + 84 * i} 410h-44z" fill="url(#a)"/>`),
    ]),
    gust: picture(700, 900, [
      repeat(5, (i) => stroke(`M${20 + scatter(i, 420)} ${60 + 180 * i}q90-24 170 0 50 10 46-22-8-20-28-6`, '#fff', 5, 0.55)),
      repeat(9, (i) =>
        path(
          'M0 0q14-16 30-4Q18 14 0 0z',
          i % 2 ? '#8fcf5a' : '#f3b545',
          2,
          `translate(${40 + scatter(i, 620)} ${40 + 96 * i}) rotate(${scatter(i, 360)})`,
        ),
      ),
    ]),
  });
