import { sample } from '../../samples';
import { SuspendTip } from './SuspendTip';

sample('com/toasts', () => {
  SuspendTip.add('背包已满', 60_000);
  SuspendTip.add('升级成功，获得<color=#ffd35a>钻石</color> × 20', 60_000);
});
