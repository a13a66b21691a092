/*
 * Registers samples that open the small game windows in chosen states. The hall games first run
 * prepare, which writes halls, components and resources straight into the local player; a sample
 * may then change the record further before it opens its window. Where a window has to be acted
 * upon, whenOpen waits for its layout. The games that end with a score need no such record, and
 * the result window gets prepared server answers instead.
 */
import { IAsync } from '../../../api/event/IAsync';
import { Loader } from '../../../api/io/Loader';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import type { Wnd } from '../../../api/nodes/wnd/Wnd';
import { ITimer } from '../../../api/timer/ITimer';
import { MyServer } from '../../../data/MyServer';
import { GeneralCount, Venue } from '../../../data/struct';
import { sample } from '../../../samples';
import { answerWith } from '../../../samples/server';
import { E_AsyncEvent, E_BIZVenueType, E_ResId } from '../../../shared/enums';
import { SDGame3Tiles } from '../../../shared/server_data/SDGame3Tiles';
import { SDGameMining } from '../../../shared/server_data/SDGameMining';
import { SDVenue } from '../../../shared/server_data/SDVenue';
import { E_BarbecueGameStatus, WndBarbecue } from './barbecue/WndBarbecue';
import { WndBasketball } from './basketball/WndBasketball';
import { toText } from './gravity_chamber/board2048';
import { Game2048 } from './gravity_chamber/Game2048';
import { WndLibrary } from './library/WndLibrary';
import { WndMining } from './mining/WndMining';
import { WndMiningComponentUpgrade } from './mining/WndMiningComponentUpgrade';
import { WndSheep } from './sheep/WndSheep';
import { WndStickPin } from './stick_pin/WndStickPin';
import { LinkGame } from './therapy_room/LinkGame';
import { WndLinkBag } from './therapy_room/WndLinkBag';
import { VenueUIBtn_Component } from './VenueUIBtn_Component';
import { VenueUIBtn_SmallGame } from './VenueUIBtn_SmallGame';
import { WndComponentDetail } from './WndComponentDetail';
import { WndSmallGameResult } from './WndSmallGameResult';
import { WndVenueComponentUpgrade } from './WndVenueComponentUpgrade';

const { GravityChamber, AbilityChamber, Bathroom, TherapyRoom } = E_BIZVenueType;
const { Step2048, Pickaxe, SheepPoint, ConnectGamePoint, Point2048, SuperCrystal, EnergyStone } = E_ResId;

/** All halls stand, and there is something of everything. */
function prepare(): void {
  // Everything is written on the spot, so the window that is opened next finds it there.
  const { sdPlayer } = MyServer;
  const now = ITimer.getServerTime();
  for (const id of [GravityChamber, AbilityChamber, Bathroom, TherapyRoom]) {
    const venueGame = { level: 1, component: { 1: 3, 2: 1 } };
    sdPlayer.business.putVenue(id, Venue.create({ id, buildingTime: 1, unlockTime: now, venueGame }));
  }
  for (const id of [Step2048, Pickaxe, SheepPoint, ConnectGamePoint]) {
    sdPlayer.putRes(id, 18);
    // The last update lies 40 seconds back, so a countdown reckoned from it is already under way.
    sdPlayer.generalCountMgr.putGeneralCount(id, GeneralCount.create({ updateTime: now - 40_000 }));
  }
  // Each of the four starting ids stands for a run of four: 94_001 gives 94_001 to 94_004.
  const things = [Point2048, EnergyStone, 94_001, 95_001].flatMap((point) => [point, point + 1, point + 2, point + 3]);
  // SuperCrystal takes the first amount, 1240, which shifts the runs by one: the four ids of each
  // run get 36, 12, 3 and 1240. Large, middling and small amounts are thus all on show.
  for (const [i, id] of [SuperCrystal, ...things].entries()) sdPlayer.putRes(id, [1240, 36, 12, 3][i % 4]);
}

sample('small_game/2048', () => {
  prepare();
  // No two equal numbers lie side by side or one above the other, and four cells are empty.
  const board = [
    [2, 4, 1024, 512],
    [0, 8, 64, 256],
    [0, 2, 32, 128],
    [0, 0, 4, 16],
  ];
  // Stored under the player's id, and before the window opens, so that the board is there to be
  // loaded.
  Loader.setLocalStorage(`map2048__${MyServer.sdPlayer.playerId}`, toText(board));
  Game2048.open();
});

/** Does something when the layout of the window is there. */
function whenOpen<W extends Wnd>(wnd: W, run: (wnd: W) => unknown): void {
  // The event tells of any window whose layout is complete, hence the comparison. The callers open
  // the window while passing it in, so this listener relies on the layout being finished only
  // after open has returned.
  IAsync.on(E_AsyncEvent.PrefabUIOpenComplete, wnd, (opened) => opened === wnd && run(wnd));
}

sample('small_game/link bag', () => {
  prepare();
  WndLinkBag.open(TherapyRoom);
});
sample('small_game/link waiting', () => {
  prepare();
  LinkGame.open();
});
sample('small_game/link playing', () => {
  prepare();
  whenOpen(LinkGame.open(), (game) => game.play());
});

// The hall's number goes into the name, so the two samples stay apart.
for (const hall of [GravityChamber, Bathroom])
  sample(`small_game/components of hall ${hall}`, () => {
    prepare();
    WndVenueComponentUpgrade.open(hall);
  });
sample('small_game/components and machine', () => {
  prepare();
  WndMiningComponentUpgrade.open();
});
// The levels replace those from prepare: component 1 goes from 3 to 10, component 2 stays at 1,
// and component 3, which prepare leaves out, is put in at 0.
for (const [name, hall, id, level] of [
  ['with a condition', GravityChamber, 2, 1],
  ['not active', Bathroom, 3, 0],
  ['at the top', AbilityChamber, 1, 10],
] as const)
  sample(`small_game/component ${name}`, () => {
    prepare();
    MyServer.sdPlayer.business.getVenue(hall)?.venueGame.putComponent(id, level);
    WndComponentDetail.open(hall, id);
  });

sample('small_game/tiles', () => {
  prepare();
  // Works on the hall's own record, so all changes must be made before the window opens at the
  // end.
  const game = MyServer.sdPlayer.business.getVenue(Bathroom)?.venueGame;
  if (!game) return;
  game.level = 3;
  for (const cell of SDGame3Tiles.generateMap(game.level)?.getValues() ?? []) game.putMap(cell.id, cell);
  // The first two tiles are copied into the tray, at places 1 and 2, before the next line takes
  // them off the map. Both lines must pick the same two, or the tray would show tiles that still
  // lie on the board.
  for (const [i, cell] of game.getMapValues().slice(0, 2).entries()) game.putTemp(i + 1, cell.clone());
  for (const id of game.getMapKeys().slice(0, 2)) game.removeMap(id, true);
  WndSheep.open();
});

sample('small_game/mine', () => {
  prepare();
  const game = MyServer.sdPlayer.business.getVenue(AbilityChamber)?.venueGame;
  if (!game) return;
  SDGameMining.generateMap(game);
  // The order matters: a cell with nothing open beside it can't be dug, so the earlier blows open
  // the way for later ones.
  for (const index of [0, 6, 12, 13, 19, 19, 4, 3, 9]) SDGameMining.dig(game, index);
  WndMining.open();
});

/**
 * A bare window that serves only the samples below: it gives the two hall buttons a layout to live
 * in.
 */
class WndHallButtons extends PrefabUIWnd {
  override init(hall: E_BIZVenueType): void {
    this.loadUIPrefab('ui/small_game/hall_buttons', (node) => {
      VenueUIBtn_Component.init(node, hall);
      VenueUIBtn_SmallGame.init(node, hall);
      // Read after both buttons have been set up, so that it copies the state they leave behind.
      this.need('pop_closed').active = this.need('closed').active;
    });
  }
}
for (const isOpen of [true, false])
  sample(`small_game/buttons of a hall ${isOpen ? 'that plays' : 'with a rest day'}`, () => {
    prepare();
    const { sdPlayer } = MyServer;
    // Replaces the unlock time of now that prepare has set, before isGameOpen is asked.
    for (const venue of sdPlayer.business.getVenueValues()) venue.unlockTime = 1;
    const halls = [GravityChamber, AbilityChamber, Bathroom, TherapyRoom];
    // Takes the first hall whose state today fits the name. If none does, the Bathroom is shown
    // whatever its state, so what is seen depends on the day.
    WndHallButtons.open(halls.find((hall) => SDVenue.isGameOpen(sdPlayer, hall) === isOpen) ?? Bathroom);
  });

// ---- games that end with a score ----

function showResult(score: number, newRank: number, play?: () => void): void {
  // The answers must be in place before the window opens and asks. The player's rank in the list
  // is fixed at 15: a new rank of 12 differs from it, one of 15 does not.
  answerWith({ 'mini_world/MWMiniGameUploadResult': { newRank }, 'rank/GetRankList': { rankList: [], myRank: { rank: 15, score } } });
  WndSmallGameResult.open(score, play);
}
// The function does nothing; it matters only that one is given, since the next sample leaves it
// out.
sample('small_game/result', () => showResult(105, 12, () => {}));
sample('small_game/result of a whole game', () => showResult(12, 15));
sample('small_game/barbecue order', () => {
  whenOpen(WndBarbecue.open(), (game) => {
    // The same food is used twice on purpose of the list: 1, 1, 4 and 8 are four calls, made
    // before the formula is shown.
    for (const food of [1, 1, 4, 8]) game.useFood(food);
    game.showFormula();
  });
});
sample('small_game/barbecue fire', () => {
  whenOpen(WndBarbecue.open(), (game) => game.setStatus(E_BarbecueGameStatus.Cooking));
});
sample('small_game/library', () => {
  // Calls shelve directly, past the pointer, so there is no verdict and no sound. Eleven books
  // bring the score to 11, between the 8 and the 16 that the window hands to SmallGameUI.
  whenOpen(WndLibrary.open(), (game) => {
    for (let i = 0; i < 11; i++) game.shelve();
  });
});
sample('small_game/knives', () => {
  whenOpen(WndStickPin.open(), (game) => game.launchKnife());
});
sample('small_game/knives further on', () => {
  whenOpen(WndStickPin.open(), (game) => game.loadLevel(9));
});
sample('small_game/basketball', () => {
  whenOpen(WndBasketball.open(), (game) => game.shoot());
});
