// The time-space relics.

import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { CDTimeSpaceBasic } from '../../data/excel';
import { sample } from '../../samples';
import { E_BattleType, E_HeroConfigId } from '../../shared/enums';
import { launchParam } from '../battle/modes/launch';
import { TimeSpaceRelicsUtils } from './TimeSpaceRelicsUtils';
import { WndStopAutoFightConfirm } from './WndStopAutoFightConfirm';
import { WndTimeSpaceRelics } from './WndTimeSpaceRelics';
import { WndTimeSpaceRelicsAutoFight } from './WndTimeSpaceRelicsAutoFight';
import { WndTimeSpaceRelicsBattle } from './WndTimeSpaceRelicsBattle';
import { WndTimeSpaceRelicsStopAuto } from './WndTimeSpaceRelicsStopAuto';
import './feature';

/** Three are beaten: the rewards of the first wait, and the heroes are in the second. */
function relics(name: string, open: (second: CDTimeSpaceBasic) => unknown): void {
  // The record is shared by all the relic windows, so it has to be filled before open builds one
  // that reads it.
  sample(`time_space_relics/${name}`, () => {
    const now = ITimer.getServerTime();
    // The start times are counted back from the server's clock, so the states come out the same
    // whenever the sample is opened: a day has passed for 4 rounds, but just five minutes for 10.
    const channelLog = {
      1: { level: 1, afkStartTime: now - E_Timer.Day, afkCount: 4 },
      2: { level: 2, afkStartTime: now - 5 * E_Timer.Minute, afkCount: 10 },
    };
    TimeSpaceRelicsUtils.record.parse({ level: 3, hero: { 0: E_HeroConfigId.SunWuKong }, channelLog });
    // Index 1 is the second row, which should be the level whose log is still running.
    open(CDTimeSpaceBasic.dataMap.getValues()[1]);
  });
}

// No record is parsed here, unlike in the samples made by relics.
sample('time_space_relics/first', () => WndTimeSpaceRelics.open());
relics('all states', () => WndTimeSpaceRelics.open());
relics('rounds', (row) => WndTimeSpaceRelicsAutoFight.open(row));
relics('running', (row) => WndTimeSpaceRelicsStopAuto.open(row));
// The window comes first, so that the question opens on top of it.
relics('stop', (row) => {
  WndTimeSpaceRelicsStopAuto.open(row);
  WndStopAutoFightConfirm.open(row);
});
// Goes straight into battle with one fixed hero, without the transition, the energy check or a
// lift callback.
relics('battle', ({ id, chapterId, level, mapId }) => {
  const place = { playType: E_BattleType.TimeSpaceRelics, battleConfigId: id, chapterId, bossLevel: level, battleMapId: mapId };
  WndTimeSpaceRelicsBattle.open(launchParam([E_HeroConfigId.SunWuKong], place));
});
