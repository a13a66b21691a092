// Gift packs: a parcel in the colours of its number, before a light in those of its quality.
import { PAINTS, type PaintName, shape, svg } from './svg';

const BOXES: readonly PaintName[] = ['red', 'blue', 'purple', 'green', 'orange', 'teal', 'pink'];
const QUALITIES: readonly PaintName[] = ['cream', 'green', 'blue', 'purple', 'orange', 'red'];
/** Packs of the welfare screen, and those from which the player chooses. */
const PACKS = [4010, 4011, 4012, 4013, 1, 2, 3];

function parcel(id: number): string {
  const box = BOXES[id % BOXES.length];
  const line = PAINTS[box][2];
  const bow = 'M75 46Q40 6 24 30q-6 22 51 16Q110 6 126 30q6 22-51 16z';
  const body = shape('url(#a)', line, 'M24 72h102v58q0 8-8 8H32q-8 0-8-8z', 5) + shape('url(#a)', line, 'M14 48h122v28H14z', 5);
  return svg(
    150,
    150,
    [box, 'gold'],
    `${body}${shape('url(#b)', PAINTS.gold[2], 'M63 48h24v90H63z', 4)}${shape('url(#b)', PAINTS.gold[2], bow, 5)}`,
  );
}

function light(quality: PaintName): string {
  const [bright, base, line] = PAINTS[quality];
  const rays = Array.from(
    { length: 12 },
    (_, i) => `<path d="M90 90l-9-96h18z" fill="#fff" fill-opacity=".3" transform="rotate(${i * 30} 90 90)"/>`,
  );
  return svg(
    180,
    180,
    [],
    `<clipPath id="r"><rect x="4" y="4" width="172" height="172" rx="24"/></clipPath><g clip-path="url(#r)"><rect width="180" height="180" fill="${base}"/><circle cx="90" cy="90" r="80" fill="${bright}" fill-opacity=".6"/>${rays.join('')}</g><rect x="4" y="4" width="172" height="172" rx="24" fill="none" stroke="${line}" stroke-width="5"/>`,
  );
}

export const giftPictures = (): Record<string, string> =>
  Object.fromEntries([
    ...PACKS.map((id) => [`images/dynamic_icon/gift/${id}`, parcel(id)]),
    ...QUALITIES.map((paint, i) => [`images/dynamic_icon/gift_bg/${i + 1}`, light(paint)]),
  ]);
