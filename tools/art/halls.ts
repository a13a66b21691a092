// The plans of the five halls. The tables, the cells that people walk on and the pictures of the rooms go by the same places.
// Rows run to the lower right and columns to the lower left; what lies near the line between them is seen first on a phone.
import { E_BIZDeviceType, E_BIZVenueType } from '../../src/shared/enums';
import { FOOT } from './blocks';

export type Cell = readonly [row: number, col: number];

/** Cells from the first to the last row and column. */
export interface Block {
  readonly rows: readonly [number, number];
  readonly cols: readonly [number, number];
}

export interface Plan {
  /** Of its layout. */
  readonly name: string;
  /** Cells along each wall. */
  readonly size: number;
  /** Where the walls meet on the floor. */
  readonly originY: number;
  /** Where the coins land. */
  readonly pile: Cell;
  /** The far corner of each device. Customers use it from the row before it. */
  readonly devices: Partial<Record<E_BIZDeviceType, Cell>>;
}

export const CELL = { gridWidth: 72, gridHeight: 36 };

const t = E_BIZDeviceType;

/** The main device in the middle, the first and the last one beside the way to the doors, and the others along the walls. */
function chamber(name: string, main: E_BIZDeviceType, first: E_BIZDeviceType, last: E_BIZDeviceType, others: E_BIZDeviceType[]): Plan {
  const around: Cell[] = [
    [0, 1],
    [6, 1],
    [0, 7],
    [5, 14],
    [12, 1],
  ];
  const devices = { [main]: [6, 7], [first]: [12, 7], [last]: [11, 16], ...Object.fromEntries(others.map((type, i) => [type, around[i]])) };
  return { name, size: 20, originY: 250, pile: [13, 13], devices };
}

export const PLANS: Readonly<Record<number, Plan>> = {
  [E_BIZVenueType.FightHall]: {
    name: 'fighting-hall',
    size: 28,
    originY: 380,
    pile: [18, 18],
    devices: {
      [t.Statue]: [0, 0],
      [t.HonorRack]: [0, 4],
      [t.WeaponRack]: [0, 9],
      [t.EquipmentRack]: [0, 13],
      [t.MeditationTable]: [0, 18],
      [t.FoldingScreen]: [0, 23],
      [t.Lamp]: [0, 8],
      [t.TV]: [8.5, 0],
      [t.StrengthenMachine]: [5, 1],
      [t.Sandbag]: [5, 6],
      [t.Barbell]: [5, 11],
      [t.MeditationMat]: [5, 17],
      [t.DrinksMachine]: [5, 23],
      [t.BoxingRack]: [11, 1],
      [t.WoodenDummy]: [11, 6],
      [t.BoxingRing]: [11, 11],
      [t.Sofa]: [11, 18],
      [t.SnacksTable]: [11, 23],
      [t.RunningMachine]: [17, 2],
      [t.Bicycle]: [17, 8],
      [t.WelcomeDesk]: [20, 14],
      [t.WelcomeMat]: [18, 24],
      [t.VIPSofa]: [23, 7],
      [t.VIPTable]: [23, 2],
    },
  },
  [E_BIZVenueType.GravityChamber]: chamber('gravity-chamber', t.SimulatorCabin, t.ControlTable, t.EnergyCabin, [
    t.ExerciseArea,
    t.ChasingArea,
    t.WindArea,
    t.BalanceWood,
    t.Launcher,
  ]),
  [E_BIZVenueType.AbilityChamber]: chamber('ability-chamber', t.SpiritPractice, t.PowerStrengthen, t.TransformCabin, [
    t.ElectricityTool,
    t.FlashMove,
    t.FlamePractice,
    t.IcePractice,
  ]),
  [E_BIZVenueType.Bathroom]: chamber('bathroom', t.HotSpringIn, t.ClothChange, t.Dresser, [
    t.StandShower,
    t.HotSpringOut,
    t.SitShower,
    t.Sauna,
    t.HotSpringSmall,
  ]),
  [E_BIZVenueType.TherapyRoom]: chamber('therapy-room', t.AcupunctureBed, t.Scanner, t.SupplyDepot, [
    t.RecoveryCabin,
    t.WashPool,
    t.MassageChair,
    t.PhototherapyEquipment,
  ]),
};

/** The ground of a device; floor and wall have none. */
export function blockOf(venue: number, type: E_BIZDeviceType): Block | null {
  const [row, col] = PLANS[venue].devices[type] ?? [];
  return row === undefined || col === undefined ? null : { rows: [row, row + FOOT.rows - 1], cols: [col, col + FOOT.cols - 1] };
}

/** Steps lead in and out beside the near corner: from this cell of their edge on, and so many cells wide. */
export const stepsOf = ({ size }: Plan) => ({ from: size - 6, width: 3 });

/** Pots stand before the walls. */
export const potsOf = ({ size }: Plan): Cell[] => [
  ...[10, 16, 22].filter((row) => row < size - 3).map((row): Cell => [row, 0]),
  [size - 1, 0],
  [0, size - 1],
  ...(size < 24 ? [[0, 13] as const] : []),
];

/** The cells that the table of venues names: the queue leads from the way in to the first device. */
export function waysOf(plan: Plan, queueLength: number) {
  const last = plan.size - 1;
  const { from } = stepsOf(plan);
  return {
    queenPos: Array.from({ length: queueLength }, (_, place) => [last - 2, from - 6 + place]).flat(),
    enterPos: [last, from, last, from + 1, last, from + 2],
    exitPos: [from, last, from + 1, last, from + 2, last],
  };
}
