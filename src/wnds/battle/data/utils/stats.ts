// Contributions to the layered numbers of actors. Between their layers a bonus works on what stands below its own.
import { DPNum } from '../../../../api/struct/DPNum';
import { E_NumDepth } from '../../../../shared/enums';

/** What the number starts from. Several add up. */
export function base(number: DPNum, amount: number): void {
  const sender = number.addSender(E_NumDepth.Config, DPNum.defaultValueSender, null, 0, true);
  if (!sender) return;
  sender.param = amount;
  number.setRefresh(E_NumDepth.Config, true, true);
}

/** Adds what depends on another number, and keeps up with it. */
export function follow(number: DPNum, source: DPNum, value: () => number): void {
  number.addSender(E_NumDepth.Config, value);
  source.addReceiver(E_NumDepth.Final, () => number.setRefresh(E_NumDepth.Config), null, 0, false);
}

/** Puts another value in the place of the table's, unless it is 0. When it changes, `SkillReplace` has to be refreshed. */
export function replace(number: DPNum, value: () => number): void {
  number.addSender(E_NumDepth.SkillReplace, () => {
    const wanted = value();
    return wanted && wanted - number.getV(E_NumDepth.Config);
  });
}

/** A bonus that can be changed and taken back; else it lasts as long as the number. */
export class Bonus {
  private constructor(
    private readonly number: DPNum,
    private readonly depth: E_NumDepth,
    private amount: number,
    private readonly isShare: boolean,
  ) {
    number.addSender(depth, this.give, this);
  }

  static amount(number: DPNum, depth: E_NumDepth, amount: number): Bonus {
    return new Bonus(number, depth, amount, false);
  }

  /** Of the value one layer below; below 0 for a loss. */
  static share(number: DPNum, depth: E_NumDepth, share: number): Bonus {
    return new Bonus(number, depth, share, true);
  }

  set(amount: number): void {
    if (amount === this.amount) return;
    this.amount = amount;
    this.number.setRefresh(this.depth);
  }

  /** Harmless when the number has gone with its actor. */
  end(): void {
    this.number.removeSender(this);
  }

  private give(): number {
    return this.isShare ? this.number.getV(this.depth - 1) * this.amount : this.amount;
  }
}
