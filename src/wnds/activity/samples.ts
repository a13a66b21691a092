import { ITimer } from '../../api/timer/ITimer';
import { MyServer } from '../../data/MyServer';
import { LoginActivity } from '../../data/struct';
import { sample } from '../../samples';
import { E_LoginActivityType } from '../../shared/enums';
import { WndDailySign } from './sign/WndDailySign';
import { WndSevenDayLogin } from './sign/WndSevenDayLogin';

// ---- signing in ----

function signCard(day: number, signed: readonly number[], taken: readonly number[], supplementSign = 0): void {
  const { signActivity } = MyServer.sdPlayer.activityMgr;
  Object.assign(signActivity, { period: 1, day, supplementSign });
  for (const one of signed) signActivity.putSignLog(one, ITimer.getServerTime());
  for (const one of taken) signActivity.putProcessRewardLog(one, ITimer.getServerTime());
  WndDailySign.open(true);
}
const firstDays = (count: number): number[] => Array.from({ length: count }, (_, i) => i + 1);
sample('sign/today', () => signCard(9, [1, 2, 3, 5, 6, 7, 8], [3]));
sample('sign/make up', () => signCard(9, [1, 2, 3, 9], [3], 1));
sample('sign/full', () => signCard(28, firstDays(28), [3, 7, 14]));
sample('sign/first week', () => {
  const type = E_LoginActivityType.SevenDay;
  MyServer.sdPlayer.activityMgr.putLoginActivity(type, LoginActivity.create({ type, loginDays: 3, recvRewardLog: { 1: 1 } }));
  WndSevenDayLogin.open();
});
