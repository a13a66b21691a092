// Hints that pass the time while the player waits.
import { ITimer } from '../../api/timer/ITimer';
import { SortUtils } from '../../api/utils/SortUtils';
import type { RichText } from '../../engine';

const EVERY = 3000;
const HINTS = [
  '挑战徘徊者入侵可以获得大量<color=#ffe9b0>【电池】</color>。',
  '<color=#ffe9b0>【格斗家】</color>派驻在适宜的建筑后会产出多倍资源！',
  '<color=#ffe9b0>升星</color>可以解锁更多格斗家技能，对战斗和经营都至关重要。',
  '在战斗中，修改<color=#ffe9b0>站位</color>会有出其不意的效果哦！',
  '<color=#ffe9b0>【品质】</color>越高的顾客，会访问越多的场馆和设施。',
  '<color=#ffe9b0>BOSS战</color>中选择的技能，伤害主要来源于在场格斗家的攻击力。',
].map((hint) => `<outline color=291405 width=2>${hint}</outline>`);

export class LoginTip {
  /** Shows one after the other, each once before any comes again. */
  static init(label: RichText | null): void {
    if (!label) return;
    let next = 0;
    const show = (): void => {
      if (next === 0) SortUtils.shuffle(HINTS);
      label.text = HINTS[next];
      next = (next + 1) % HINTS.length;
    };
    show();
    ITimer.loop(EVERY, label.node, show);
  }
}
