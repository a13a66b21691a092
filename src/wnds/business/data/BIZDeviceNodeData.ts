import { CDDevice } from '../../../data/excel';
import type { Point } from '../../../engine';

/** A node of a hall's picture, as the editor has stored it. */
export interface NodeData {
  readonly id: string;
  readonly spriteFrame: string;
  readonly x: number;
  readonly y: number;
  readonly anchorX: number;
  readonly anchorY: number;
  readonly active: boolean;
  readonly scale: number;
  readonly width: number;
  readonly height: number;
  readonly children: readonly NodeData[];
}

export interface DeviceNodes {
  /** Name of the picture that the nodes make up. */
  readonly id: string;
  readonly node: readonly NodeData[];
}

/** Level → name → nodes. The zones of the depth sort stand beside the devices. */
export type DeviceFile = Readonly<Record<string, Readonly<Record<string, DeviceNodes>>>>;

/** From 0 on: a node, and the numbers of its corners. */
type ZoneData = Readonly<Record<number, readonly (string | number)[]>>;

/** How the devices of the halls look, loaded once in a run. */
export class BIZDeviceNodeData {
  private static readonly files = new Map<number, DeviceFile>();

  static setAllDeviceNodeData(venueType: number, file: DeviceFile): void {
    BIZDeviceNodeData.files.set(venueType, file);
  }

  static hasDeviceNodeData(venueType: number): boolean {
    return BIZDeviceNodeData.files.has(venueType);
  }

  /** Footprints by node: four corners for each part, the lowest, the right, the upper and the left one. */
  static getZones(venueType: number, level: number): Map<string, Point[]> {
    const zones = new Map<string, Point[]>();
    const stored = BIZDeviceNodeData.files.get(venueType)?.[level]?.['render_sort_zone'] as unknown as ZoneData | undefined;
    for (let i = 0; stored?.[i]; i++) {
      const [id, ...numbers] = stored[i];
      const corners: Point[] = [];
      for (let n = 0; n + 1 < numbers.length; n += 2) corners.push({ x: Number(numbers[n]), y: Number(numbers[n + 1]) });
      zones.set(`${id}`, corners);
    }
    return zones;
  }

  static getDeviceNode(venueType: number, level: number, deviceId: number): DeviceNodes | null {
    const name = CDDevice.getData(deviceId)?.resName ?? '';
    return BIZDeviceNodeData.files.get(venueType)?.[level]?.[name] ?? null;
  }
}
