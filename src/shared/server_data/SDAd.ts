/** What an advertisement adds. */
import { CDConstant } from '../../data/excel';
import { E_BIZConfig, E_ConstantParam } from '../enums';

export class SDAd {
  /** An offline income after the advertisement, not rounded. */
  static getOfflineIncome(amount: number): number {
    const rate = CDConstant.getData(E_ConstantParam.AdvertAddOfflineRatio)?.param ?? 0;
    const extra = CDConstant.getData(E_ConstantParam.AdvertAddOfflineFixed)?.param ?? 0;
    return amount * (rate / E_BIZConfig.PERCENT_BASE + 1) + extra;
  }
}
