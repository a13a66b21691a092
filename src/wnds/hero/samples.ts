// The heroes: their team, the roster, and what they wear.
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { assign } from '../../api/utils/assign';
import { CDHeroAdvance } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { HeroEquip, HeroEquipAttr } from '../../data/struct';
import { sample } from '../../samples';
import { E_HeroConfigId, E_PlayerPropertyId, E_WeaponType } from '../../shared/enums';
import { WndHeroEquipOnOff } from './equipment/WndHeroEquipOnOff';
import { WndHeroEquipRecastConfirm } from './equipment/WndHeroEquipRecastConfirm';
import { WndHeroEquipResetConfirm } from './equipment/WndHeroEquipResetConfirm';
import { E_HeroEquipStrengthenPage, WndHeroEquipStrengthen } from './equipment/WndHeroEquipStrengthen';
import { WndHeroEquipSynthesis } from './equipment/WndHeroEquipSynthesis';
import { WndHeroConfirmDialog } from './WndHeroConfirmDialog';
import { WndHeroDownConfirm } from './WndHeroDownConfirm';
import { E_HeroSharePage, WndHeroShareMain } from './WndHeroShareMain';
import { WndHeroShareUpgrade } from './WndHeroShareUpgrade';
import { WndHeroUpgradeChoosePiece } from './WndHeroUpgradeChoosePiece';
import { WndHeroUpgradeInfo } from './WndHeroUpgradeInfo';
import { WndHeroUpgradeInterface } from './WndHeroUpgradeInterface';
import { E_HeroUpgradeMainPage, WndHeroUpgradeMain } from './WndHeroUpgradeMain';
import { WndHeroUpgradeSuccess } from './WndHeroUpgradeSuccess';
import { WndPlayerWeaponShare } from './WndPlayerWeaponShare';
import { WndRecruitHeroMain } from './WndRecruitHeroMain';
import { WndWeaponUpgradeInterface } from './WndWeaponUpgradeInterface';
import { WndWeaponUpgradeSuccess } from './WndWeaponUpgradeSuccess';

/**
 * Registers named samples: each puts the data in MyServer.sdPlayer into the state it needs, if it
 * needs a special one, and opens a window of heroes, weapons or equipment on it. The helpers
 * seatAll, atStar and fillStore write that state, and whatever they write is in place before the
 * window opens. Samples of equipment go through withStore, which fills the store first, so they
 * can name pieces by id. Nothing here undoes a change after its sample has run.
 */
const { SunWuKong, CaoCao, YaDianNa, ChangE, DaErWen, FanGao } = E_HeroConfigId;

sample('hero/team with free seats', () => WndHeroShareMain.open());
/**
 * Seats are counted from 0 and follow the order of the list: SunWuKong gets 0, DaErWen gets 5.
 */
const seatAll = (): void => {
  for (const [seat, id] of [SunWuKong, YaDianNa, CaoCao, FanGao, ChangE, DaErWen].entries())
    MyServer.sdPlayer.heroMgr.startingHero.putHero(seat, id);
};
sample('hero/team complete', () => {
  seatAll();
  WndHeroShareMain.open();
});
// The window that open returns is turned to the roster at once, in the same call.
sample('hero/roster', () => WndHeroShareMain.open().updatePage(E_HeroSharePage.Roster));
sample('hero/team power', () => {
  seatAll();
  WndHeroShareUpgrade.open(MyServer.sdPlayer.heroMgr);
});
sample('hero/team power at the top', () => {
  seatAll();
  // Written straight into the data, with nothing paid; it has to come before the window opens on
  // the same heroMgr.
  MyServer.sdPlayer.heroMgr.startingHero.level = 60;
  WndHeroShareUpgrade.open(MyServer.sdPlayer.heroMgr);
});
sample('hero/replace', () => WndHeroConfirmDialog.open());
sample('hero/take down', () => WndHeroDownConfirm.open(SunWuKong));

// Makes two samples, "hero/visitor wants more" with level 10 and "hero/visitor is willing" with
// level 1. The end time is reckoned inside the callback, so the day begins when the sample is run,
// not when it is registered.
for (const [name, level] of Object.entries({ 'wants more': 10, 'is willing': 1 }))
  sample(`hero/visitor ${name}`, () =>
    WndRecruitHeroMain.open({
      heroId: DaErWen,
      dimension: E_PlayerPropertyId.Courage,
      level,
      endTime: ITimer.getServerTime() + E_Timer.Day,
    }),
  );

sample('hero/detail of a chief fighter', () => WndHeroUpgradeMain.open(SunWuKong, [SunWuKong, CaoCao], 0));
sample('hero/detail of another', () => WndHeroUpgradeMain.open(CaoCao, [SunWuKong, CaoCao], 1));
sample('hero/detail as a preview', () => WndHeroUpgradeMain.open(E_HeroConfigId.ZhuGeLiang, [], 0, true));

/**
 * Overwrites both star fields of the hero together, with no step in between and no pieces spent.
 * Both are needed: the next step is looked up by the pair, as getNextLevelConfig shows.
 */
const atStar = (heroId: number, starLevel: number, subStarLevel: number): void => {
  assign(MyServer.sdPlayer.heroMgr.getHero(heroId), { starLevel, subStarLevel });
};
sample('hero/stars, small step', () => WndHeroUpgradeInterface.open(CaoCao));
sample('hero/stars, new star', () => {
  atStar(CaoCao, 6, 4);
  WndHeroUpgradeInterface.open(CaoCao);
});
sample('hero/stars, all of them', () => {
  atStar(CaoCao, 10, 0);
  WndHeroUpgradeInterface.open(CaoCao);
});
sample('hero/star information', () => WndHeroUpgradeInfo.open(SunWuKong));
// Each of these resources has the id of its hero plus 10,000. Four times 12 puts in 48 pieces,
// more than the 40 handed to the window, so not all of them have to go.
sample('hero/choice of pieces', () => {
  for (const id of [CaoCao, SunWuKong, ChangE, DaErWen]) MyServer.sdPlayer.res.put(id + 10_000, 12);
  WndHeroUpgradeChoosePiece.choose(CaoCao, CDHeroAdvance.index.expendCamp, 40);
});
sample('hero/new star', () => WndHeroUpgradeSuccess.open(SunWuKong));

const { PoDao, BingShuangZhiJian } = E_WeaponType;
sample('weapon/stars, small step', () => WndWeaponUpgradeInterface.open(PoDao));
sample('weapon/stars, new star', () => {
  // Only the small stars are changed; the whole ones stay as the data has them.
  assign(MyServer.sdPlayer.weaponMgr.getWeapon(BingShuangZhiJian), { subTopped: 4 });
  WndWeaponUpgradeInterface.open(BingShuangZhiJian);
});
sample('weapon/all stars', () => {
  assign(MyServer.sdPlayer.weaponMgr.getWeapon(PoDao), { topped: 3, subTopped: 0 });
  WndWeaponUpgradeInterface.open(PoDao);
});
sample('weapon/new star', () => WndWeaponUpgradeSuccess.open(PoDao));
sample('weapon/resonance', () => WndPlayerWeaponShare.open());

/** Pieces of all colours, some with skills. */
function fillStore(): void {
  const { heroEquipMgr } = MyServer.sdPlayer.heroMgr;
  // Here the id of the piece equals its part, so he wears pieces 1 to 4. They are not made below,
  // where ids begin at 100.
  for (const part of [1, 2, 3, 4]) MyServer.sdPlayer.heroMgr.getHero(SunWuKong)?.putEquip(part, part);
  // The place in this list decides the id: index 5 (202) becomes piece 105 and index 15 (511)
  // piece 115. Samples below use both ids, so new entries belong at the end.
  const given = [101, 101, 101, 101, 102, 202, 203, 204, 311, 312, 321, 331, 413, 414, 421, 511, 512];
  for (const [i, configId] of given.entries()) {
    // The hundreds of the config id give the colour: 511 has colour 5.
    const color = Math.floor(configId / 100);
    // Colours 1 and 2 get no skill. From 3 on there is one in slot 1, its id running through four
    // values: 511 at index 15 gets 500 + 1 + 3 = 504.
    const randomSkill = color > 2 ? { 1: color * 100 + 1 + (i % 4) } : {};
    const attribute = (slot: number) => ({ attrType: 2, attrId: 200 + (slot % 2), attrValue: 30 + slot * 40 });
    // As many attributes as the colour says, but four at most, so colours 4 and 5 have the same
    // number. Keys begin with 1, and slots 1 to 4 have the values 70, 110, 150 and 190.
    const randomAttr = Object.fromEntries([1, 2, 3, 4].slice(0, color).map((slot) => [slot, attribute(slot)]));
    const id = 100 + i;
    // Levels run from 1 to 5 and quench levels from 1 to 3, over and over; piece 115 has 1 in
    // both.
    heroEquipMgr.putHeroEquip(
      id,
      HeroEquip.create({ id, configId, level: 1 + (i % 5), quenchLevel: 1 + (i % 3), randomSkill, randomAttr }),
    );
  }
}
/**
 * The store is filled when the sample runs, not when it is registered, and before open, which may
 * ask for its pieces.
 */
const withStore = (name: string, open: () => unknown): void =>
  sample(`equipment/${name}`, () => {
    fillStore();
    return open();
  });

const openTab = (heroId: number): WndHeroUpgradeMain => {
  const wnd = WndHeroUpgradeMain.open(heroId, [SunWuKong, CaoCao], 0);
  wnd.showPage(E_HeroUpgradeMainPage.Equipment);
  return wnd;
};
withStore('page of a hero who wears some', () => openTab(SunWuKong));
// fillStore dresses SunWuKong alone, so CaoCao keeps what his own data holds.
withStore('page of a hero who wears nothing', () => openTab(CaoCao));
withStore('a worn piece', () => WndHeroEquipOnOff.open(SunWuKong, 1));
// Piece 1 is worn by him, while 115 only lies in the store.
withStore('two pieces', () => WndHeroEquipOnOff.open(SunWuKong, 115));
withStore('level', () => WndHeroEquipStrengthen.open(115, [1, 2, 115]));
withStore('quench', () => WndHeroEquipStrengthen.open(115, [115], E_HeroEquipStrengthenPage.Quench));
// Piece 105 is a 202: with colour 2 it was made without a skill.
withStore('quench without skills', () => WndHeroEquipStrengthen.open(105, [105], E_HeroEquipStrengthenPage.Quench));
withStore('recast', () => WndHeroEquipStrengthen.open(115, [115], E_HeroEquipStrengthenPage.Recast));
withStore('recast waits', () => {
  const { heroEquipMgr } = MyServer.sdPlayer.heroMgr;
  // The window is opened without arguments, so the piece and its four waiting attributes, worth 50
  // to 200, must be in the manager before that.
  heroEquipMgr.noConfirmEquipId = 115;
  for (const slot of [1, 2, 3, 4])
    heroEquipMgr.putNoConfirmRandomAttr(slot, HeroEquipAttr.create({ attrType: 2, attrId: 201, attrValue: slot * 50 }));
  WndHeroEquipRecastConfirm.open();
});
withStore('synthesis', () => WndHeroEquipSynthesis.open());
withStore('synthesis, filled', () => {
  const wnd = WndHeroEquipSynthesis.open();
  // Filled 300 ms after the opening, not in the same call; the window is the owner of the timer.
  ITimer.once(300, wnd, () => wnd.fillUp());
});
// Piece 4 is the one SunWuKong wears in part 4. It must already be in the manager, since fillStore
// does not make it.
withStore('reset', () => WndHeroEquipResetConfirm.open(MyServer.sdPlayer.heroMgr.heroEquipMgr.getHeroEquip(4) as HeroEquip));
