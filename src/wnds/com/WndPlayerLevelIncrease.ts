// The player has reached a new level: what it adds, and what it opens.
import { AudioMgr } from '../../api/audio/AudioMgr';
import { Loader } from '../../api/io/Loader';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { CDBlockBuilding, CDExtendBuilding, CDPlayerLevel, CDPlayerProperty, CDVenue } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { animate, TextLabel } from '../../engine';
import { CEPlayerLevel } from '../../shared/excel_extend/player';
import { SDPlayer } from '../../shared/server_data/SDPlayer';
import { EXTENSIONS } from '../../shared/server_data/SDVenue';
import { addCopy } from '../kit/copies';
import { GameIconUtils } from '../utils/GameIconUtils';
import { WndUtils } from '../utils/WndUtils';
import { comHooks } from './comHooks';

/** Places that open at a level are few; more would not fit. */
const MOST_PLACES = 4;

/**
 * Venues and street buildings are both brought into this form, so that `showPlaces` need not tell
 * them apart.
 */
interface Place {
  readonly name: string;
  readonly icon: string;
}

/**
 * Everything is filled in once the prefab has been loaded, from the player's level at that moment.
 * The level before is worked out from `addLevel`, whereas the old values of the properties have to
 * be handed in, since only the new totals are looked up here.
 */
export class WndPlayerLevelIncrease extends PrefabUIWnd {
  /** `before`: what the two properties of the level stood at. */
  override init(addLevel: number, before: readonly number[]): void {
    WndUtils.existWndList.push(this);
    this.loadUIPrefab('ui/com/player_level_increase', (node) => {
      const level = SDPlayer.getPlayerLevel(MyServer.sdPlayer);
      this.need('pre_level', TextLabel).text = `${level - addLevel}`;
      this.need('next_level', TextLabel).text = `${level}`;
      this.showProperties(level, before);
      // Gets the levels on both sides of the rise, so that a jump over several levels names the
      // places of all of them.
      this.showPlaces(placesFor(level - addLevel, level));
      // Follows the filling of both lists, because the size of the box depends on the rows in
      // them. The alignment in turn needs the finished layout.
      NodeUtils.updateLayout(this.need('box'));
      NodeUtils.updateAlignment(node);
      animate(this.need('light'), [{ by: { angle: -360 }, in: 12 }], { times: Infinity });
      AudioMgr.playEffect('reward');
      NodeUtils.touchNodesOutside([this.need('box')], this);
    });
  }

  private showProperties(level: number, before: readonly number[]): void {
    const totals = CEPlayerLevel.addAttrNumMap.get(level);
    // `before` is matched by position: its first number belongs to the first id in `propertyType`,
    // and so on. A missing old value or total is shown as 0, and a level without a row gives an
    // empty list.
    const rows: [icon: string, name: string, from: number, to: number][] = (CDPlayerLevel.getData(level)?.propertyType ?? []).map(
      (id, i) => [GameIconUtils.getPlayerPropertyUrl(id), CDPlayerProperty.getData(id)?.type ?? '', before[i] ?? 0, totals?.get(id) ?? 0],
    );
    const list = this.need('attr_list');
    for (const [icon, name, from, to] of rows) {
      const row = addCopy(list, this.need('attr_item'));
      Loader.loadDynamicSprite(NodeUtils.need(row, 'icon'), icon);
      NodeUtils.need(row, 'attr_text', TextLabel).text = name;
      NodeUtils.need(row, 'pre_num', TextLabel).text = `${from}`;
      NodeUtils.need(row, 'next_num', TextLabel).text = `${to}`;
    }
  }

  private showPlaces(places: readonly Place[]): void {
    // Without new places the whole box disappears, its heading included.
    this.need('unlock_box').active = places.length > 0;
    const list = this.need('unlock_list');
    for (const { name, icon } of places.slice(0, MOST_PLACES)) {
      const cell = addCopy(list, this.need('unlock_item'));
      Loader.loadDynamicSprite(NodeUtils.need(cell, 'icon'), icon);
      NodeUtils.need(cell, 'place_name', TextLabel).text = name;
    }
  }

  override close(noUpdate = false): void {
    super.close(noUpdate);
    // The hook hears of an ordinary closing. It is left out when the caller asks for no update or
    // when the windows are being cleared.
    if (!noUpdate && !WndMgr._inClearProcess) comHooks.levelSeen();
  }
}

/** One that still asks for an attribute of the player has not opened. */
const isSkilled = ([attribute = 0, needed = 0]: readonly number[]): boolean =>
  SDPlayer.calculatePlayerLevel(MyServer.sdPlayer, attribute) >= needed;

/** Those that stand already are no news. */
function placesFor(before: number, level: number): Place[] {
  const { business } = MyServer.sdPlayer;
  // The old level is excluded and the new one included: a rise from 8 to 10 takes places that need
  // 9 or 10, but not those that need 8.
  const isNew = ({ needPlayerLevel }: { readonly needPlayerLevel: number }): boolean =>
    needPlayerLevel > before && needPlayerLevel <= level;
  // Venues come first, so when there are more than four places, it is street buildings that are
  // cut off first. A venue's demand on an attribute stands in the row of its extension, and
  // without such a row the needed level is 0. A street building carries the demand itself, and the
  // first pair of attribute and level is the one that is tested.
  return [
    ...CDVenue.dataMap
      .getValues()
      .filter((row) => isNew(row) && !business.getVenue(row.id) && isSkilled(CDExtendBuilding.getData(EXTENSIONS[row.id])?.need5d ?? []))
      .map(({ id, name }) => ({ name, icon: GameIconUtils.getVenueSpr(id, 'icon') })),
    ...CDBlockBuilding.dataMap
      .getValues()
      .filter((row) => isNew(row) && !business.streetMgr.getBuilding(row.id) && isSkilled([row.unlockProperty[0], row.unlockNum[0]]))
      .map(({ id, name }) => ({ name, icon: GameIconUtils.getBuildingSpr(id) })),
  ];
}
