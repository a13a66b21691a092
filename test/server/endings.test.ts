import { expect, test } from 'vitest';
import { E_Timer } from '../../src/api/timer/E_Timer';
import { ITimer } from '../../src/api/timer/ITimer';
import { CDLimitRankBasic, CDLuckyFishLexicon } from '../../src/data/excel';
import { E_CardPoolType, E_ResId } from '../../src/shared/enums';
import { ask } from '../../src/wnds/kit/requests';
import { signedIn } from '../support/signedIn';

const { t, player } = await signedIn();
const { activityMgr, luckDrawMgr, mailMgr, playerInfo } = player;

test('a sprint, a party and the lottery mail their prizes once when they have ended, even after a long absence', async () => {
  const update = async (): Promise<[string, number, number][]> => {
    const before = mailMgr.getMailKeys().length;
    ask('player/ScheduledUpdate', {});
    await t.run(100);
    const mails = mailMgr.getMailValues().slice(before);
    return mails.map(({ title, reward }) => [title, reward.getValues().find(({ id }) => id === E_ResId.Diamond)?.num ?? 0, reward.size()]);
  };
  const [sprint] = activityMgr.getLimitRankActivityValues();
  // The first sprint is one through the campaign. He has passed all of it, and so has another before him.
  for (let level = 0; level < 30; level++) player.chapter.putPassLog(String(level), 1);
  Object.assign(luckDrawMgr.getLuckDrawInfo(E_CardPoolType.FeastHero) ?? {}, { totalDrawCount: 135 });
  for (const line of CDLuckyFishLexicon.dataMap.getKeys()) activityMgr.luckyFishActivity.putLuckyNum(line, 1);
  expect(await update()).toEqual([]);

  // All of it was ten days ago.
  const past = 10 * E_Timer.Day;
  playerInfo.loginTime = ITimer.getServerTime() - past;
  for (const season of [...activityMgr.getActivityInfoValues(), activityMgr.luckyFishActivity]) {
    season.endTime -= past;
    season.showTime -= past;
  }
  const lottery = [500, 500, 2000, 2000, 4500, 4500].map((diamonds, i) => ['锦鲤大奖', diamonds, i < 5 ? 1 : 2]);
  const ranks = [
    [`${CDLimitRankBasic.getData(sprint.id)?.rankName}排名奖励`, 1650, 2],
    ['格斗家盛宴排名奖励', 2500, 2],
  ];
  expect((await update()).sort()).toEqual([...lottery, ...ranks].sort());
  expect(await update()).toEqual([]);
});
