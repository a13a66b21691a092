// Where the signs of each shop hang or stand, in the street's space.
import { E_BIZStreetBuilding } from '../../../shared/enums';

/**
 * Read-only, because these pairs are shared by everyone who looks a shop up; shift a copy instead.
 */
export type Spot = readonly [x: number, y: number];
interface Spots {
  readonly info: Spot;
  readonly level: Spot;
  readonly task: Spot;
  readonly upgrade: Spot;
  readonly tip: Spot;
}
/**
 * The five arguments have the same type, so two swapped ones still compile. For the TattooStore
 * the first pair, -135 and 50, is info, and the last, -160 and 60, is tip.
 */
const spots = (info: Spot, level: Spot, task: Spot, upgrade: Spot, tip: Spot): Spots => ({ info, level, task, upgrade, tip });
const shop = E_BIZStreetBuilding;
/**
 * The key is a plain number, so the compiler does not notice a shop without a row. Add one here
 * with each new shop.
 */
export const SPOTS: Readonly<Record<number, Spots>> = {
  [shop.TattooStore]: spots([-135, 50], [-340, -220], [-220, -185], [-135, -100], [-160, 60]),
  [shop.Bar]: spots([255, 265], [125, -55], [155, 55], [265, 125], [245, 280]),
  [shop.SkatePark]: spots([660, -50], [690, -520], [560, -365], [705, -280], [655, -70]),
  [shop.EquipmentStore]: spots([-640, -200], [-440, -440], [-735, -380], [-645, -300], [-640, -170]),
  [shop.ArcadeHall]: spots([-300, 330], [-450, 5], [-415, 150], [-305, 240], [-300, 385]),
  [shop.BasketballPark]: spots([300, -360], [95, -415], [175, -565], [300, -500], [290, -350]),
  [shop.FixingStore]: spots([-180, 780], [-230, 530], [-285, 655], [-165, 650], [-200, 885]),
  [shop.Barbecue]: spots([725, 500], [825, 100], [655, 325], [770, 400], [685, 525]),
  [shop.BookStore]: spots([-710, 515], [-620, 190], [-825, 320], [-700, 400], [-700, 530]),
  [shop.VideoStore]: spots([315, 745], [165, 510], [262, 560], [350, 605], [320, 770]),
};
