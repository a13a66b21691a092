// Hints that pass the time while the player waits.
import { ITimer } from '../../api/timer/ITimer';
import { SortUtils } from '../../api/utils/SortUtils';
import type { RichText } from '../../engine';

const EVERY = 3000;
const HINTS = [
  '挑战徘徊者入侵可以获得大量<color=#f67f56>【电池】</color>。',
  '<color=#f67f56>【格斗家】</color>派驻在适宜的建筑后会产出多倍资源！',
  '<color=#f67f56>升星</color>可以解锁更多格斗家技能，对战斗和经营都至关重要。',
  '在战斗中，修改<color=#f67f56>站位</color>会有出其不意的效果哦！',
  '<color=#f67f56>【品质】</color>越高的顾客，会访问越多的场馆和设施。',
  '<color=#f67f56>BOSS战</color>中选择的技能，伤害主要来源于在场格斗家的攻击力。',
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
