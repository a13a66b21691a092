// The lines of a dialogue, one after the other at a tap.
import { Button } from '../../api/nodes/button/Button';
import { E_WndPriority } from '../../api/nodes/wnd/E_WndPriority';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../api/timer/ITimer';
import { CDMainPlot, type CDPlotTalk } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { animate, type SceneNode } from '../../engine';
import { E_ActivateType, E_Guide_Main, E_Guide_Short } from '../../shared/enums';
import { CEPlotTalk } from '../../shared/excel_extend/plot';
import { SDTask } from '../../shared/server_data/SDTask';
import { fill } from '../kit/fill';
import { claim } from '../kit/requests';
import { GuideMain } from '../new_guide/GuideMain';
import { GameIconUtils } from '../utils/GameIconUtils';
import { heroPicture } from '../utils/heroCards';
import { WndUtils } from '../utils/WndUtils';
import { showSpeaker, standAt } from './speakers';
import { WndWishTask } from './WndWishTask';

enum Talker {
  Player,
  Customer,
  Hero,
}

/** Taps that were meant for what was there before don't skip the first line. */
const FIRST_LINE_MS = 618;
/**
 * How far the arrow moves from its resting place in the layout.
 */
const BOB = 16.8;

/**
 * init stores what to play and loads the prefab, initPrefabUI shows the first line, and each
 * accepted tap goes through next, until end reports back, closes the window and decides what
 * follows.
 */
export class WndPlotDialogue extends PrefabUIWnd {
  private plotId = 0;
  private start = false;
  private cb: (ok: true) => unknown = () => {};
  private lines: readonly CDPlotTalk[] = [];
  private dialogueIndex = 0;
  private openedAt = 0;

  /** `start` is false for the dialogue that closes a plot. */
  override init(plotId: number, start: boolean, callback: (ok: true) => unknown): void {
    this.plotId = plotId;
    this.start = start;
    this.cb = callback;
    // A plot without lines gives an empty list, which initPrefabUI sends straight to end, so the
    // callback and the reward don't depend on there being anything to read.
    this.lines = CEPlotTalk.talkMap.get(plotId)?.getValues() ?? [];
    WndMgr.fillScreen(this);
    WndUtils.existWndList.push(this);
    this.loadUIPrefab('ui/plot/plot_dialogue', null, false);
  }

  override initPrefabUI(root: SceneNode): void {
    if (!this.lines.length) {
      this.end();
      return;
    }
    const arrow = this.need('btn_next');
    // Read before the arrow is moved, as both ends of the movement are measured from it.
    const { y } = arrow;
    const up = { y: y + BOB, scaleX: 1.3, scaleY: 0.618 };
    const down = { y, scaleX: 1, scaleY: 1 };
    const bob = [
      { to: down, in: 0.7, ease: 'sineInOut' },
      { to: up, in: 0.7, ease: 'sineInOut' },
    ] as const;
    // The arrow starts at the raised end, where the loop also finishes, so each round joins the
    // next without a jump.
    Object.assign(arrow, up);
    animate(arrow, bob, { times: Infinity });
    this.updateWord();
    this.openedAt = ITimer.getClientTime();
    Button.addDefaultListener(root, () => this.next(), 'none');
  }

  private updateWord(): void {
    const { text, talkerType, senderId, name } = this.lines[this.dialogueIndex];
    const isPlayer = talkerType === Talker.Player;
    const guest = talkerType === Talker.Customer ? GameIconUtils.getCustomerImgUrl(Number(senderId)) : null;
    const picture = talkerType === Talker.Hero ? heroPicture(senderId) : guest;
    // A speaker without a name but with a picture gets an empty name, which hides the name plate;
    // with neither he is called 馆主. The replacement is a function so that a $ in a nickname is
    // taken as it is and not as a pattern.
    const speaker = (name || (picture ? '' : '馆主')).replace('馆长', () => MyServer.sdPlayer.playerInfo.nickname || '馆长');
    fill(this, { speak_word: text, speaker_name: speaker, bg_name: speaker !== '' });
    standAt(this.need('bg_name'), isPlayer);
    // Without a picture of a guest or hero the player's own is shown.
    showSpeaker(this.need('speaker_icon'), picture ?? GameIconUtils.getPlayerFullPicture(), isPlayer);
  }

  private next(): void {
    // Only the first line is guarded: a tap after 618 ms is dropped, one after 619 ms counts.
    // Later lines can be tapped through at any speed.
    if (this.dialogueIndex === 0 && ITimer.getClientTime() - this.openedAt <= FIRST_LINE_MS) return;
    const { endMark } = this.lines[this.dialogueIndex];
    // A marked line ends the dialogue even when more follow, and the check for the last index
    // keeps updateWord from reading past the list.
    if (endMark || this.dialogueIndex === this.lines.length - 1) this.end();
    else {
      this.dialogueIndex++;
      this.updateWord();
    }
  }

  private end(): void {
    const { plotId, start, cb } = this;
    // The closing dialogue has the number behind its plot's.
    const plot = CDMainPlot.getData(plotId) ?? CDMainPlot.getData(plotId - 1);
    // The callback runs while the window is still there; the claim or the wish window comes only
    // after the close.
    cb(true);
    this.close();
    // A closing dialogue, or a plot whose reward is had by reading it, claims under startPlotId
    // and never leads to the wish window.
    if (!start || plot?.produceType === E_ActivateType.ClickDialogueReward) {
      if (plot) claim('task/RecvPlotReward', { plotId: plot.startPlotId });
      return;
    }
    // What has come true already is celebrated instead.
    const isOpen = !SDTask.plotTaskFinishState(MyServer.sdPlayer, plotId);
    // While the guide is enabled, the wish window is held back until its wish step is done.
    const isTaught = !GuideMain.GUIDE_ENABLE || GuideMain.isStepDone(E_Guide_Main.Short, E_Guide_Short.UglyDucklingWish);
    if (isOpen && isTaught) WndWishTask.open(plotId, true);
  }
}

WndMgr.register(WndPlotDialogue, E_WndPriority.ImportantTip);
