// The owner visits a shop. Its keeper says a few words; then he trains there, as often as he likes, or leaves.

import { Loader } from '../../../api/io/Loader';
import { Button } from '../../../api/nodes/button/Button';
import { blockFirstTaps } from '../../../api/nodes/utils/blockTaps';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../../api/nodes/wnd/SuspendTip';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { E_Timer } from '../../../api/timer/E_Timer';
import { ITimer } from '../../../api/timer/ITimer';
import { CDBlockBuilding, type CDTalkExp } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { E_Player, Player } from '../../../data/struct';
import type { SceneNode } from '../../../engine';
import { E_ResId } from '../../../shared/enums';
import { CEPlayerExp } from '../../../shared/excel_extend/player';
import { CETalkExp } from '../../../shared/excel_extend/talk';
import { WndBuyResDialog } from '../../com/WndBuyResDialog';
import { showWorld } from '../../env/worldStates';
import { fill } from '../../kit/fill';
import { follow } from '../../kit/follow';
import { guideNode } from '../../new_guide/guideNodes';
import { GameIconUtils } from '../../utils/GameIconUtils';
import { attributeName, attributeOf, expOf, heldActions, nextLevelText, showActions, showParked } from './strolls';
import { addLine, bold, setTalkHeight, showKeeper } from './talkLines';
import { WndStreetDevelopAnime } from './WndStreetDevelopAnime';

/**
 * Line i is due at i * 1500 ms, counted from the opening: the first at 0, the second at 1500, the
 * third at 3000.
 */
const LINE_MS = 1500;
const LEAVE_MS = 200;
const LEAVE_ROOM = 150;
const AT_TOP = '已达到最高等级';

export class WndStreetBuildingInsideHang extends PrefabUIWnd {
  override fullScreen = true;
  private buildingId = 0;
  private lines: readonly CDTalkExp[] = [];
  private shown = 0;

  /**
   * The id is stored before the prefab is asked for, because initPrefabUI reads it for the
   * background, the lines and the choices.
   */
  override init(buildingId: number): void {
    this.buildingId = buildingId;
    this.loadUIPrefab('ui/street/build_inside/street_building_inside_hang');
  }

  override initPrefabUI(): void {
    const { buildingId } = this;
    const { streetMgr } = MyServer.sdPlayer.business;
    this.lines = CETalkExp.talkExp.get(buildingId)?.getValues() ?? [];
    fill(this, {
      bg: GameIconUtils.getBuildingBackground(buildingId),
      building_name: CDBlockBuilding.getData(buildingId)?.name ?? '',
      building_level: `Lv.${streetMgr.getBuilding(buildingId)?.level ?? 0}`,
      selection_box: false,
      leave: () => this.close(),
    });
    showKeeper(this, buildingId);
    showWorld(this.need('current_status'));
    this.initSelectionBox();
    // Levels gained before a game or a talk are parked in local storage. Their pop-up comes only
    // while this window is on top, so it doesn't cover what was opened above it; the check repeats
    // every second until then.
    ITimer.loop(E_Timer.Second, this, () => {
      if (WndMgr.isInTop(WndStreetBuildingInsideHang)) showParked();
    });
    // Who knows the words already doesn't have to wait for them.
    if (Loader.getLocalStorage(this.key)) {
      // showNext raises the count by one for each line that exists, so the loop ends. The last
      // call also brings up the choices.
      while (this.shown < this.lines.length) this.showNext();
      return;
    }
    // A tap brings the next hidden line, whatever the clock does. The lines beneath can be scrolled all the same.
    this.need('click').passTouches = true;
    Button.addDefaultListener(this.need('click'), () => this.showNext(), 'none');
    for (const i of this.lines.keys()) ITimer.once(i * LINE_MS, this.need('dialogue_view'), () => this.shown <= i && this.showNext());
  }

  private get attribute(): number {
    return attributeOf(this.buildingId);
  }

  /**
   * One mark for each shop: the words of one keeper can be known while another's still come line
   * by line.
   */
  private get key(): string {
    return `_dialogue_show_done_${this.buildingId}`;
  }

  /**
   * Shared by the clock, the taps and the replay. Calls after the last line return at once, so a
   * late tap or timer does no harm.
   */
  private showNext(): void {
    const { lines, attribute } = this;
    const line = lines[this.shown];
    if (!line) return;
    this.shown++;
    // The count has been raised already, so it equals the length exactly at the last line. That
    // line is the owner's and stands in the other template.
    const isOwn = this.shown === lines.length;
    const text = line.conteng.replaceAll('YY', `<color=#e9653c>${attributeName(attribute)}</c>`).replace(/@([^@]+)@/g, '<img src=$1/>');
    const cell = addLine(this, isOwn ? 'dialogue_box_player' : 'dialogue_box', {
      head: text ? GameIconUtils.getHeroIcon(line.talkerId) : GameIconUtils.getPlayerAttrUrl(attribute),
      name: text ? line.name : '馆长',
      text: bold(text),
    });
    // A line without text stands for the attribute itself: its cell shows the level instead, and
    // is tied to the owner's property so that training changes it.
    if (!text) follow(cell, () => this.drawLevel(cell), [Player, E_Player.PROPERTY]);
    if (!isOwn) return;
    // The layer that takes the taps has to go when the choices appear, as there are no more lines
    // to bring.
    fill(this, { selection_box: true, click: false });
    // It comes under the finger that has tapped the lines away.
    if (!Loader.getLocalStorage(this.key)) blockFirstTaps(this.need('selection_box'));
    // Set only after the last line, so whoever leaves earlier hears the words again. It must also
    // come after the test above, which has to see the first visit as such.
    Loader.setLocalStorage(this.key, '1');
  }

  private drawLevel(cell: SceneNode): void {
    const row = CEPlayerExp.getConfig(this.attribute, expOf(this.attribute));
    fill(cell, { text: bold(`Lv${row?.level ?? 0} ${row?.name ?? ''}`) });
  }

  private initSelectionBox(): void {
    const { attribute } = this;
    // The last line carries the texts of both choices; without lines they are empty.
    const { optionA = '', optionB = '' } = this.lines.at(-1) ?? {};
    showActions(this.need('selection_box'));
    const told = guideNode('building_hang_sel_1', this.need('selection_1'));
    fill(this, {
      'selection_1/text': optionA.replaceAll('YY', attributeName(attribute)),
      'selection_2/content': optionB,
      // The guide is told the outcome: false while points are missing, true otherwise.
      selection_1: () => told(this.train()),
      selection_2: () => {
        fill(this, { selection_box: false });
        // With the choices hidden the view grows by 150, and the window closes 200 ms later.
        setTalkHeight(this, this.need('dialogue_view').height + LEAVE_ROOM);
        ITimer.once(LEAVE_MS, this, () => this.close());
      },
    });
    // nextLevelText is empty at the last level, and then the fixed text takes its place.
    const draw = (): void => fill(this, { info: `<color=#84664a>${nextLevelText(attribute, attributeName(attribute)) || AT_TOP}</color>` });
    follow(this.need('selection_box'), draw, [Player, E_Player.PROPERTY]);
  }

  /** False when points are missing first. */
  private train(): boolean {
    if (heldActions() <= 0) {
      WndBuyResDialog.open(E_ResId.ActionValue);
      return false;
    }
    // At the last level no stroll starts, only a tip appears. It still counts as true, since no
    // points were missing.
    if (CEPlayerExp.getNextConfig(this.attribute, expOf(this.attribute))) WndStreetDevelopAnime.open(this.buildingId);
    else SuspendTip.add(AT_TOP);
    return true;
  }
}
