// Longer walks find more, and tell what they have seen: `TAPS=5000 SEED=7 npm run roam`; with `LATE=300` as on a slow line.
import { expect, test } from 'vitest';
import { E_Timer } from '../../src/api/timer/E_Timer';
import { CDUnlockFeature } from '../../src/data/excel';
import { samplePlayer } from '../../src/samples/player';
import { E_ExtendBuilding } from '../../src/shared/enums';
import { GuideMain } from '../../src/wnds/new_guide/GuideMain';
import { arrive } from '../support/arrive';
import { Roamer } from '../support/Roamer';

const { TAPS, SEED = 1 } = process.env;

test('a player who has everything open taps whatever he finds, and nothing breaks', { timeout: 900_000 }, async () => {
  GuideMain.isWanted = false;
  const { t } = await arrive((player, now) => {
    player.parse({ ...samplePlayer(now).stringify(false), playerId: player.playerId }, false);
    for (const feature of CDUnlockFeature.dataMap.getKeys()) player.guideMgr.putFeatureUnlockLog(feature, now);
    // The activities begin with a new day.
    player.playerInfo.loginTime -= E_Timer.Day;
    player.overviewMgr.putExpansionLog(E_ExtendBuilding.MiniWorld, now);
  });
  const roamer = new Roamer(t, Number(SEED));
  await roamer.roam(Number(TAPS ?? 600));
  if (TAPS) console.info(roamer.report());
  expect([...roamer.troubles]).toEqual([]);
  expect(roamer.windows.size).toBeGreaterThan(20);
});
