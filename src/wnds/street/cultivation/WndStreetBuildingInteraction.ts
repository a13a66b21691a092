// A talk with the keeper after the training. The owner's answers decide how it goes on and what it brings.

import { blockFirstTaps } from '../../../api/nodes/utils/blockTaps';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { ITimer } from '../../../api/timer/ITimer';
import { CDBlockBuilding, CDHeroBase, CDTalkEvent } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import type { SceneNode } from '../../../engine';
import { CETalkEvent } from '../../../shared/excel_extend/talk';
import { WndConfirmDialog } from '../../com/WndConfirmDialog';
import { showWorld } from '../../env/worldStates';
import { tapAnywhere } from '../../kit/closable';
import { copies } from '../../kit/copies';
import { fill } from '../../kit/fill';
import { float } from '../../kit/motions';
import { ask } from '../../kit/requests';
import { GameIconUtils } from '../../utils/GameIconUtils';
import { addLine, bold, setTalkHeight, showKeeper } from './talkLines';
import { WndExerciseResult } from './WndExerciseResult';

const NEXT_MS = 500;
const END_MS = 1000;
/**
 * Talker ids 0 and 1 are kept for these two; any other id is looked up as a hero.
 */
const [NARRATOR, OWNER] = [0, 1];
/** As the next line: the talk is over. */
const END = 1;
/** The owner's lines leave room for his answers. */
const HEIGHTS = { owner: 800, others: 1000 };

export class WndStreetBuildingInteraction extends PrefabUIWnd {
  override fullScreen = true;
  private buildingId = 0;
  private sectionId = 0;
  private line: CDTalkEvent | null = null;
  /** Taps count only while a line is there to be read. */
  private isReading = false;
  /** Of the line that waits for a tap. */
  private arrow: SceneNode | null = null;
  private readonly answerTemp: number[] = [];
  /**
   * Stays 0 until a key question has been answered. With several of them the last one counts, here
   * and for correctTemp.
   */
  private selectKeyType = 0;
  private correctTemp = false;

  override init(buildingId: number, sectionId: number): void {
    this.buildingId = buildingId;
    this.sectionId = sectionId;
    this.loadUIPrefab('ui/street/build_inside/street_building_interaction');
  }

  override initPrefabUI(): void {
    const { buildingId } = this;
    const shop = MyServer.sdPlayer.business.streetMgr.getBuilding(buildingId);
    // Places without a hero hold no positive id and are left out.
    const heroes = shop?.accreditMgr.getAccreditHeroValues().filter((id) => id > 0).length ?? 0;
    fill(this, {
      bg: GameIconUtils.getBuildingBackground(buildingId),
      building_name: CDBlockBuilding.getData(buildingId)?.name ?? '',
      selection_box: false,
    });
    // Of the two pips as many are lit as there are heroes: with one hero, pip 0 is on and pip 1 is
    // off.
    copies(this.need('accredit_show'), this.need('pip'), [0, 1], (pip, i) => fill(pip, { on: i < heroes }));
    showKeeper(this, buildingId);
    showWorld(this.need('current_status'));
    this.need('click').passTouches = true;
    tapAnywhere(this, this.need('click'), () => this.tap());
    // The talk starts at the first key of the section; the later steps follow ids and jumps, not
    // this list.
    this.showLater(CETalkEvent.sectionData.get(this.sectionId)?.getKeys()[0] ?? 0);
  }

  private showLater(id: number): void {
    // Taps are ignored during the wait, or one of them could move on from the old line while the
    // timer brings another.
    this.isReading = false;
    ITimer.once(NEXT_MS, this, () => this.show(id));
  }

  private show(id: number): void {
    const line = CDTalkEvent.getData(id);
    // Running out of the section is a regular end: an id that has no line, or one of another
    // section, sends the answers.
    if (!line || line.sectionId !== this.sectionId) {
      void this.send();
      return;
    }
    this.line = line;
    const { talkerId, conteng, optionA, optionB } = line;
    // Only an owner's line with at least one option is a question. Without options it is read and
    // tapped away as any other.
    const isQuestion = talkerId === OWNER && !!(optionA || optionB);
    this.arrow?.destroy();
    this.arrow = null;
    // The height comes first, because addLine lays out and scrolls by the height that the view has
    // then.
    setTalkHeight(this, talkerId === OWNER ? HEIGHTS.owner : HEIGHTS.others);
    if (talkerId === NARRATOR) addLine(this, 'narration', { text: conteng });
    else if (talkerId === OWNER) {
      // An owner's line without text shows the selecting box until his choice is written into the
      // same cell.
      const cell = addLine(this, 'dialogue_box_player', { name: '馆长', text: bold(conteng), selecting_box: !conteng });
      if (isQuestion) this.initSelection(line, cell);
    } else {
      const name = CDHeroBase.getData(talkerId)?.name ?? line.name;
      const cell = addLine(this, 'dialogue_box', { head: GameIconUtils.getHeroIcon(talkerId), name, text: bold(conteng), next: true });
      this.arrow = NodeUtils.need(cell, 'move_item');
      float(this.arrow, 10, 0.5);
    }
    // A question can't be tapped away: only a choice leads on from it.
    this.isReading = !isQuestion;
  }

  private tap(): void {
    const { line } = this;
    if (!this.isReading || !line) return;
    if (line.textJump === END) {
      // Further taps in the last second must not start a second request.
      this.isReading = false;
      ITimer.once(END_MS, this, () => this.send());
    } else this.show(line.textJump || line.id + 1);
  }

  private initSelection(line: CDTalkEvent, cell: SceneNode): void {
    const choose = (option: 1 | 2): void => {
      if (line.ifKeyIssues) {
        this.selectKeyType = option;
        this.correctTemp = line.optionCorrect.includes(option);
      }
      this.answerTemp.push(line.id, option);
      if (!line.conteng) fill(cell, { text: bold(option === 1 ? line.optionA : line.optionB), selecting_box: false });
      fill(this, { selection_box: false });
      // Each option may have its own jump; 0 leads to the next id. Here 1 has no special meaning,
      // unlike in tap.
      this.showLater((option === 1 ? line.optionAJump : line.optionBJump) || line.id + 1);
    };
    fill(this, {
      selection_box: true,
      'selection_1/content': line.optionA,
      'selection_2/content': line.optionB,
      selection_1: () => choose(1),
      selection_2: () => choose(2),
    });
    // They come under the finger that has tapped the lines away.
    blockFirstTaps(this.need('selection_box'));
  }

  /**
   * Reached from the last line or from a missing one. The answers stay in the field, so a retry
   * sends the same ones again.
   */
  private async send(): Promise<void> {
    const { buildingId, answerTemp: answer } = this;
    const reply = await ask('business/building/PlayerCultivationByTalk', { buildingId, answer });
    // The window may have been closed while the server was answering; then neither a result nor a
    // question may open.
    if (this.destroyed) return;
    if (reply)
      WndExerciseResult.open(3, reply.addLevel ?? 0, this.sectionId, +this.correctTemp, this.selectKeyType).openSuccessCloseCb = this;
    else this.retry();
  }

  private retry(): void {
    // Refusing closes the window, and the answers are lost with it.
    WndConfirmDialog.open('提示', '对话结果提交失败，是否重试？', (again) => (again ? this.send() : this.close()));
  }
}
