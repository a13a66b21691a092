// What the screens of the board mode share with each other and with those that lead there.
import { Loader } from '../../api/io/Loader';
import { HashMap } from '../../api/struct/HashMap';
import { assign } from '../../api/utils/assign';
import { CDDeviceArea } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { E_MGChessboardType, E_MiniWorldCellType } from '../../shared/enums';
import { CEMiniWorldBoard } from '../../shared/excel_extend/board';
import { SDDevice } from '../../shared/server_data/SDDevice';
import { SDMiniWorld } from '../../shared/server_data/SDMiniWorld';
import { WndTrans } from '../com/WndTrans';
import { GameDescUtils } from './GameDescUtils';

const { ResCell, DeviceArea } = E_MiniWorldCellType;
const firstEnterKey = (): string => GameDescUtils.getLocalStorageKey('Mini_World_First_Enter_');

export class MonopolyCommonParam {
  /** A board is open. */
  static isInMonopoly = false;
  /** No curtain hides the board any more. */
  static canInit = false;
  /** The player went from the board to a hall. */
  static fromMonopolyToVenue = false;
  /** The board has just risen and tells so when it opens. */
  static isLevelingUp = false;
  /** Cells with new levels are announced; the board rises later. */
  static isShowingBlockUpgrade = false;
  /** Devices that the player got since the board has shown any, by area. */
  static readonly unlockDeviceMap = new HashMap<number, number[]>();
  /** The level at which the board shows each area. */
  static readonly deviceAreaLevelMap = new HashMap<number, number>();
  /** No new devices wait to be shown: the tutorial may begin. */
  static canStartGuide = false;
  static inAutoMode = false;
  static multiple = 1;
  /** Resources of the street's cells, by cell. */
  static readonly blockShowRes = new HashMap<number, number>();
  /** What the running score game has reported so far. */
  static oldGamePoint = 0;

  /** For each login. */
  static init(): void {
    const { unlockDeviceMap, blockShowRes } = MonopolyCommonParam;
    assign(MonopolyCommonParam, {
      isInMonopoly: false,
      canInit: false,
      fromMonopolyToVenue: false,
      isLevelingUp: false,
      isShowingBlockUpgrade: false,
      canStartGuide: false,
      inAutoMode: false,
      oldGamePoint: 0,
      multiple: MyServer.sdPlayer.miniWorldMgr.normalWorld.multiple || 1,
    });
    unlockDeviceMap.clear();
    blockShowRes.clear();
    MonopolyCommonParam.showAllAreas();
    MonopolyCommonParam.randomResBlockInStreetChessboard();
  }

  /** Until a board of the halls was closed for the first time. */
  static isFirstEnter(): boolean {
    return !Loader.getLocalStorage(firstEnterKey());
  }

  static endFirstEnter(): void {
    if (MonopolyCommonParam.isFirstEnter()) Loader.setLocalStorage(firstEnterKey(), '1');
  }

  /** 2: the board can rise, 1: one thing is missing, 0: more than that, or there is no higher one. */
  static getChessboardUnlockState(worldId: number): 0 | 1 | 2 {
    const needs = SDMiniWorld.getNeeds(MyServer.sdPlayer, worldId + 1);
    const missing = needs ? Object.values(needs).filter((isMet) => !isMet).length : Infinity;
    return missing === 0 ? 2 : missing === 1 ? 1 : 0;
  }

  /** A device came, or a new level of one. */
  static addUnlockDeviceMap(deviceId: number): void {
    const area = CDDeviceArea.dataMap.getValues().find(({ param }) => param.includes(deviceId));
    if (!area) return;
    const waiting = MonopolyCommonParam.unlockDeviceMap.get(area.id) ?? [];
    if (!waiting.includes(deviceId)) waiting.push(deviceId);
    MonopolyCommonParam.unlockDeviceMap.put(area.id, waiting);
  }

  /** These areas were shown; without any, all were. */
  static removeUnlockDeviceMap(areaIds: readonly number[] = [...MonopolyCommonParam.unlockDeviceMap.getKeys()]): void {
    for (const id of areaIds) MonopolyCommonParam.unlockDeviceMap.remove(id);
  }

  /** From now on the board shows the areas as they are. */
  static showAllAreas(): void {
    for (const { id } of CDDeviceArea.dataMap.getValues())
      MonopolyCommonParam.deviceAreaLevelMap.put(id, SDDevice.getDeviceAreaLevel(MyServer.sdPlayer, id));
  }

  /** A player who comes for the first time finds everything as it is. */
  static showEverything(): void {
    MonopolyCommonParam.showAllAreas();
    MonopolyCommonParam.removeUnlockDeviceMap();
    MonopolyCommonParam.canStartGuide = true;
  }

  /** Number of the area's cell on this board; 0 when there is none. */
  static getBlockByAreaId(boardId: number, areaId: number): number {
    const cells = CEMiniWorldBoard.cellTypeMap.get(boardId)?.get(DeviceArea)?.getValues() ?? [];
    return cells.find(({ cellParam }) => cellParam[0] === areaId)?.cellNum ?? 0;
  }

  /** The cells of the street that hold resources show what they pay. */
  static randomResBlockInStreetChessboard(): void {
    const cells = CEMiniWorldBoard.cellTypeMap.get(E_MGChessboardType.Street_Chessboard)?.get(ResCell)?.getValues() ?? [];
    for (const { cellNum, cellParam } of cells) if (cellParam.length) MonopolyCommonParam.blockShowRes.put(cellNum, cellParam[0]);
  }
}

WndTrans.ended.add(() => {
  MonopolyCommonParam.canInit = true;
});
