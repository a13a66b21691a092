import { CDDevice } from '../../../data/excel';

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

/** How the devices of the halls look, loaded once in a run. */
export class BIZDeviceNodeData {
  private static readonly files = new Map<number, DeviceFile>();

  static setAllDeviceNodeData(venueType: number, file: DeviceFile): void {
    BIZDeviceNodeData.files.set(venueType, file);
  }

  static hasDeviceNodeData(venueType: number): boolean {
    return BIZDeviceNodeData.files.has(venueType);
  }

  static getDeviceNode(venueType: number, level: number, deviceId: number): DeviceNodes | null {
    const name = CDDevice.getData(deviceId)?.resName ?? '';
    return BIZDeviceNodeData.files.get(venueType)?.[level]?.[name] ?? null;
  }
}
