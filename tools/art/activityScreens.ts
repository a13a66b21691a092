// Pictures of the activities: presents, cards, banners, and what stands on their stages.
import { PAINTS, type PaintName, shape, svg, word } from './svg';

/** Boxes of rewards: closed, shining, open. */
function chest(state: number): string {
  const paint: PaintName = state === 1 ? 'brown' : 'gold';
  const line = PAINTS[paint][2];
  const lid = state === 3 ? 'M12 30q4-22 28-22t28 22l-6 8H18z' : 'M12 44q0-24 28-24t28 24z';
  const glow = state === 2 ? '<circle cx="40" cy="42" r="38" fill="#fff3a0" opacity=".6"/>' : '';
  return svg(
    80,
    80,
    [paint, 'red'],
    `${glow}${shape('url(#a)', line, lid, 4)}${shape('url(#a)', line, 'M12 44h56v24q0 4-4 4H16q-4 0-4-4z', 4)}${shape('url(#b)', PAINTS.red[2], 'M34 42h12v14H34z', 3)}`,
  );
}

const day = (paint: PaintName): string =>
  svg(
    128,
    150,
    [paint],
    `<rect x="3" y="3" width="122" height="144" rx="18" fill="url(#a)" stroke="${PAINTS[paint][2]}" stroke-width="4"/>`,
  );

export const banner = (width: number, height: number, paint: PaintName, title: string, body = ''): string => {
  const [light, base, line] = PAINTS[paint];
  const rays = Array.from(
    { length: 14 },
    (_, i) => `<path d="M0 0l-30-900h60z" transform="translate(${width * 0.74} ${height * 0.6}) rotate(${i * 25.7})"/>`,
  );
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}"><defs><linearGradient id="g"><stop stop-color="${base}"/><stop offset="1" stop-color="${light}"/></linearGradient><clipPath id="k"><rect x="4" y="4" width="${width - 8}" height="${height - 8}" rx="26"/></clipPath></defs><g clip-path="url(#k)"><rect width="${width}" height="${height}" fill="url(#g)"/><g fill="#fff" opacity=".2">${rays.join('')}</g>${body}</g><rect x="4" y="4" width="${width - 8}" height="${height - 8}" rx="26" fill="none" stroke="${line}" stroke-width="7"/>${title && word(title, width * 0.28, height * 0.56, 54, '#fffbe6', line, 11)}</svg>\n`;
};

export function activityPictures(): Record<string, string> {
  return Object.fromEntries([
    ...[1, 2, 3].map((state) => [`images/common/embellish/box_${state}`, chest(state)]),
    ['images/uis/daily_sign/day_normal', day('cream')],
    ['images/uis/daily_sign/day_today', day('gold')],
  ]);
}
