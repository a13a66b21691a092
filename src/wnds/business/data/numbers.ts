// Fixed contributions to layered numbers.
import { DPNum } from '../../../api/struct/DPNum';

export function addFixed(number: DPNum, depth: number, value: number): void {
  const sender = number.addSender(depth, DPNum.defaultValueSender);
  if (sender) sender.param = value;
}

/** In place of all that the layer had. */
export function setBase(number: DPNum, depth: number, value: number): void {
  number.clearSender(depth, true);
  addFixed(number, depth, value);
}
