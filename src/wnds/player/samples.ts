/*
 * Registers named samples that open the player's windows in chosen states. Most of those that need
 * a special state first write it straight into `MyServer.sdPlayer`, which the windows read, and
 * then open the window. The order matters, because tabs and lists are drawn from that data.
 * `train` prepares talents and `sell` prepares a running sale; the plain samples open a window
 * with the data as it stands.
 */
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { CDMansionSkin, CDPlayerSkin, CDPlayerWeapon, CDWeaponTask } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { Activity, ActivityInfo } from '../../data/struct';
import { sample } from '../../samples';
import { E_ActivityId, E_MansionSkinType, E_PlayerPropertyId, E_ResId, E_ServerActivityType, E_WeaponUnlockType } from '../../shared/enums';
import { CETalentLevel } from '../../shared/excel_extend/talent';
import { WndMansionSkinSale } from '../mansion_skin/WndMansionSkinSale';
import { WndMansionSkinUnlockTip } from '../mansion_skin/WndMansionSkinUnlockTip';
import { WndPlayerSkinBuy } from './skin/WndPlayerSkinBuy';
import { WndPlayerSkinReplace } from './skin/WndPlayerSkinReplace';
import { WndPlayerSkinUnlock } from './skin/WndPlayerSkinUnlock';
import { E_PlayerPage, WndPlayerMain } from './WndPlayerMain';
import { WndPlayerTalentSkill } from './WndPlayerTalentSkill';
import { WndPlayerUpgradeInfo } from './WndPlayerUpgradeInfo';

/**
 * Sets the common level and lifts the first `ahead` talents one above it. `train(10, 2)` gives 11,
 * 11, 10, 10, 10 for five talents: a round of practice broken off after two steps.
 */
function train(level: number, ahead: number): void {
  const { talentMgr } = MyServer.sdPlayer;
  talentMgr.level = level;
  for (const [i, id] of CETalentLevel.talentIdArr.entries()) talentMgr.putTalent(id, i < ahead ? level + 1 : level);
  // Gives keys to pay with, so the button can be tried.
  MyServer.sdPlayer.putRes(E_ResId.BreakthroughKey, 60);
}

sample('player/main', () => WndPlayerMain.open());
sample('player/practice', () => {
  train(10, 2);
  WndPlayerMain.open(E_PlayerPage.Practice);
});
// No talent is ahead of level 12, so the round is complete, the state in which a skill can be due.
sample('player/skill due', () => {
  train(12, 0);
  WndPlayerMain.open(E_PlayerPage.Practice);
});
sample('player/weapons', () => WndPlayerMain.open(E_PlayerPage.Weapons));
// Builds a player who owns no weapon but has watched advertisements for one, with the tasks of the
// weapon activity far advanced.
sample('player/weapon for videos', () => {
  const { weaponMgr, activityMgr } = MyServer.sdPlayer;
  // Takes the first weapon that is unlocked by advertisements, or id 0 if the table has none.
  const { id = 0 } = CDPlayerWeapon.dataMap.getValues().find((row) => row.activeCondition === E_WeaponUnlockType.AdUnlock) ?? {};
  // The keys are copied first, because the loop removes entries from the collection they come
  // from.
  for (const owned of [...weaponMgr.getWeaponKeys()]) weaponMgr.removeWeapon(owned);
  // The weapon is put in use without being owned, so the page has one to show.
  weaponMgr.useWeaponId = id;
  weaponMgr.putAdUnlock(id, 3);
  // One task for each row of the table, keyed by its own id, with the same high value.
  const task = Object.fromEntries(CDWeaponTask.dataMap.getKeys().map((taskId) => [taskId, { taskId, value: 99 }]));
  activityMgr.putActivity(E_ActivityId.Weapon_HJQB, ActivityInfo.create({ id: E_ActivityId.Weapon_HJQB, task }));
  WndPlayerMain.open(E_PlayerPage.Weapons);
});
sample('player/talent skills', () => WndPlayerTalentSkill.open());
sample('player/dimensions', () => {
  // Counts from Charm to Iq, so it relies on their ids following one another; each dimension
  // between them gets 600.
  for (let id = E_PlayerPropertyId.Charm; id <= E_PlayerPropertyId.Iq; id++) MyServer.sdPlayer.putProperty(id, 600);
  WndPlayerUpgradeInfo.open();
});

/**
 * Lets an activity of the given type run from now for three days. The server's time is read once,
 * so start and end are exactly that far apart.
 */
function sell(type: E_ServerActivityType): void {
  const now = ITimer.getServerTime();
  MyServer.sdPlayer.activityMgr.putActivityInfo(type, Activity.create({ type, startTime: now, endTime: now + 3 * E_Timer.Day }));
}
sample('skin/choice', () => WndPlayerSkinReplace.open());
// The cast holds only as long as the table has a skin 4; the same goes for the mansion skin below.
sample('skin/new', () => WndPlayerSkinUnlock.open(CDPlayerSkin.getData(4) as CDPlayerSkin));
sample('skin/mansion', () => WndMansionSkinUnlockTip.open(CDMansionSkin.getData(E_MansionSkinType.DragonBoat) as CDMansionSkin));
// The sale has to be running before the window opens, so `sell` comes first.
sample('skin/sale', () => {
  sell(E_ServerActivityType.PlayerSkin);
  WndPlayerSkinBuy.open(2);
});
sample('skin/mansion sale', () => {
  sell(E_ServerActivityType.MansionSkin);
  WndMansionSkinSale.open(E_MansionSkinType.MidAutumn);
});
