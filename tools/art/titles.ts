// Titles of shop pages, written on pictures, and what hangs behind them.
import { E_ShopId } from '../../src/shared/enums';
import { PAINTS, type PaintName, svg, word } from './svg';

/**
 * One row of a list below. The id ends the file names in titlePictures, so a second row with the
 * same id in one list would replace the first one's pictures. The paint picks the colours from
 * PAINTS.
 */
interface Page {
  readonly id: number;
  readonly text: string;
  readonly paint: PaintName;
}
const STORE: readonly Page[] = [
  { id: E_ShopId.CashShop, text: '充 值', paint: 'blue' },
  { id: E_ShopId.DiamondShop, text: '钻 石', paint: 'teal' },
  { id: E_ShopId.PassportShop, text: '通行证商店', paint: 'purple' },
  { id: E_ShopId.StoreLimit, text: '限 购', paint: 'green' },
  { id: E_ShopId.StoreDailyDiscount, text: '特 惠', paint: 'orange' },
];
const WELFARE: readonly Page[] = [
  { id: E_ShopId.PrivilegeShop, text: '特权卡', paint: 'orange' },
  { id: E_ShopId.GiftLimitShop, text: '限购礼包', paint: 'green' },
  { id: E_ShopId.GiftShop, text: '超值礼包', paint: 'red' },
  { id: 200, text: '成长基金', paint: 'blue' },
];

/**
 * The third shade of the paint goes to word, the same one that draws the cord and the flags' edges
 * in bunting.
 */
const title = ({ text, paint }: Page): string => svg(360, 76, [], word(text, 180, 56, 48, '#ffffff', PAINTS[paint][2], 9));

/** Bunting from one edge to the other. */
function bunting({ paint }: Page): string {
  const [light, base, line] = PAINTS[paint];
  const flags = Array.from({ length: 10 }, (_, i) => {
    // Flags are 62 wide and start 78 apart, which leaves gaps of 16. The first starts at -10 and
    // the last ends at 692 + 62 = 754, so both run past the picture's edges.
    const x = i * 78 - 10;
    // Half a sine wave: 26 at both ends, about 59.5 for the two flags in the middle.
    const y = 26 + Math.sin((i / 9) * Math.PI) * 34;
    return `<path d="M${x} ${y}h62l-31 56z" fill="${i % 2 ? light : base}" stroke="${line}" stroke-width="4" stroke-linejoin="round"/>`;
  });
  // A quadratic curve sinks half as far as its control point: 24 + 74 / 2 = 61 in the middle,
  // close to the flags' tops. It stands first so that the flags cover it.
  return svg(750, 130, [], `<path d="M0 24q375 74 750 0" fill="none" stroke="${line}" stroke-width="6"/>${flags.join('')}`);
}

export const titlePictures = (): Record<string, string> =>
  Object.fromEntries([
    ...STORE.flatMap((page) => [
      [`images/uis/store/title_${page.id}`, title(page)],
      [`images/uis/store/bg_up_${page.id}`, bunting(page)],
    ]),
    ...WELFARE.map((page) => [`images/uis/privilege/title_${page.id}`, title(page)]),
  ]);
