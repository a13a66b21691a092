/** Customers who want to train on a hall's special devices: who waits, and what they ask for. */
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { CDSpecialTraining } from '../../data/excel';
import type { Player, TrainingRequire } from '../../data/struct';
import { E_TrainingRequireType } from '../enums';
import { SDPlayer } from './SDPlayer';
import { SDVenue } from './SDVenue';

type Requirement = Pick<TrainingRequire, 'type' | 'id' | 'value'>;

export class SDSpecificTraining {
  static readonly maxWaitCustomerCount = 6;

  /** Milliseconds that a training can take. */
  static getTrainingDurationArr(): number[] {
    return [15 * E_Timer.Minute, 30 * E_Timer.Minute, 60 * E_Timer.Minute];
  }

  /** The texts with which a customer can ask. */
  static getCustomerTextArr(): number[] {
    return [1, 2];
  }

  static venueIsFull({ business }: Player, venueId: number): boolean {
    const waiting = business.getVenue(venueId)?.specificTraining.getWaitCustomerKeys().length ?? 0;
    return waiting >= SDSpecificTraining.maxWaitCustomerCount;
  }

  /** Those who wait, then those who train. */
  static getBusyCustomerArr({ business }: Player, venueId: number): number[] {
    const training = business.getVenue(venueId)?.specificTraining;
    if (!training) return [];
    // A device remembers whoever trained there last.
    const running = training.getDeviceTrainingValues().filter(({ startTime, recvTime }) => startTime > 0 && !recvTime);
    return [...training.getWaitCustomerKeys(), ...running.map(({ trainingCustomer }) => trainingCustomer.customerId)];
  }

  static customerIsBusy(player: Player, venueId: number, customerId: number): boolean {
    return SDSpecificTraining.getBusyCustomerArr(player, venueId).includes(customerId);
  }

  /** Whether somebody can begin there now: nobody trains, and the day has trainings left. */
  static isDeviceFree(player: Player, deviceId: number): boolean {
    const row = CDSpecialTraining.getData(deviceId);
    const venue = player.business.getVenue(row?.venueId ?? -1);
    if (!row || !venue?.getDevice(deviceId) || !SDVenue.isSpecificTrainingDeviceUnlock(player, deviceId)) return false;
    const { startTime = 0, trainingCount = 0 } = venue.specificTraining.getDeviceTraining(deviceId) ?? {};
    return startTime <= 0 && trainingCount < row.dayCount;
  }

  static isMeetRequire(player: Player, venueId: number, { type, id, value }: Requirement): boolean {
    switch (type) {
      case E_TrainingRequireType.Device:
        return (player.business.getVenue(venueId)?.getDevice(id)?.getUnlockTime(value) ?? 0) > 0;
      case E_TrainingRequireType.FiveAttributes:
        return SDPlayer.calculatePlayerLevel(player, id) >= value;
      default:
        return false;
    }
  }

  static isMeetAllRequire(player: Player, venueId: number, requirements: readonly Requirement[]): boolean {
    return requirements.every((one) => SDSpecificTraining.isMeetRequire(player, venueId, one));
  }

  static isTrainingFinished(startTime: number, minutes: number): boolean {
    return startTime + minutes * E_Timer.Minute <= ITimer.getServerTime();
  }
}
