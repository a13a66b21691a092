// A talk with the keeper after the training. The owner's answers decide how it goes on and what it brings.
import { Button } from '../../../api/nodes/button/Button';
import { E_WndPriority } from '../../../api/nodes/wnd/E_WndPriority';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../../api/timer/ITimer';
import { CDBlockBuilding, CDHeroBase, CDTalkEvent } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import type { SceneNode } from '../../../engine';
import { CETalkEvent } from '../../../shared/excel_extend/talk';
import { WndConfirmDialog } from '../../com/WndConfirmDialog';
import { showWorld } from '../../env/worldStates';
import { copies } from '../../kit/copies';
import { fill } from '../../kit/fill';
import { ask } from '../../kit/requests';
import { GameIconUtils } from '../../utils/GameIconUtils';
import { PrefabUIWnd } from '../../utils/PrefabUIWnd';
import { TalkView } from './TalkView';
import { WndExerciseResult } from './WndExerciseResult';

const NEXT_MS = 500;
const END_MS = 1000;
const [NARRATOR, OWNER] = [0, 1];
/** As the next line: the talk is over. */
const END = 1;

const bold = (text: string): string => `<color=#512811><b>${text}</b></color>`;

export class WndStreetBuildingInteraction extends PrefabUIWnd {
  override fullScreen = true;
  private buildingId = 0;
  private sectionId = 0;
  private line: CDTalkEvent | null = null;
  /** Taps count only while a line is there to be read. */
  private isReading = false;
  private readonly answerTemp: number[] = [];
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
    const heroes = shop?.accreditMgr.getAccreditHeroValues().filter((id) => id > 0).length ?? 0;
    fill(this, {
      bg: GameIconUtils.getBuildingBackground(buildingId),
      building_name: CDBlockBuilding.getData(buildingId)?.name ?? '',
      selection_box: false,
    });
    copies(this.need('accredit_show'), this.need('pip'), [0, 1], (pip, i) => fill(pip, { on: i < heroes }));
    showWorld(this.need('current_status'));
    this.need('click').passTouches = true;
    Button.addDefaultListener(this.need('click'), () => this.tap(), 'none');
    this.showLater(CETalkEvent.sectionData.get(this.sectionId)?.getKeys()[0] ?? 0);
  }

  private showLater(id: number): void {
    this.isReading = false;
    ITimer.once(NEXT_MS, this, () => this.show(id));
  }

  private show(id: number): void {
    const line = CDTalkEvent.getData(id);
    if (!line || line.sectionId !== this.sectionId) {
      void this.send();
      return;
    }
    this.line = line;
    const { talkerId, conteng, optionA, optionB } = line;
    const talk = new TalkView(this);
    const isQuestion = talkerId === OWNER && !!(optionA || optionB);
    if (talkerId === NARRATOR) talk.add('narration', { text: conteng });
    else if (talkerId !== OWNER)
      talk.add('dialogue_box', {
        head: GameIconUtils.getHeroIcon(talkerId),
        name: CDHeroBase.getData(talkerId)?.name ?? line.name,
        text: bold(conteng),
      });
    else {
      const cell = talk.add('dialogue_box_player', { name: '馆长', text: bold(conteng || '……') });
      if (isQuestion) this.offer(line, cell);
    }
    this.isReading = !isQuestion;
  }

  private tap(): void {
    const { line } = this;
    if (!this.isReading || !line) return;
    if (line.textJump === END) {
      this.isReading = false;
      ITimer.once(END_MS, this, () => this.send());
    } else this.show(line.textJump || line.id + 1);
  }

  private offer(line: CDTalkEvent, cell: SceneNode): void {
    const choose = (option: 1 | 2): void => {
      if (line.ifKeyIssues) {
        this.selectKeyType = option;
        this.correctTemp = line.optionCorrect.includes(option);
      }
      this.answerTemp.push(line.id, option);
      fill(cell, { text: bold(option === 1 ? line.optionA : line.optionB) });
      fill(this, { selection_box: false });
      this.showLater((option === 1 ? line.optionAJump : line.optionBJump) || line.id + 1);
    };
    fill(this, {
      selection_box: true,
      'selection_1/content': line.optionA,
      'selection_2/content': line.optionB,
      selection_1: () => choose(1),
      selection_2: () => choose(2),
    });
  }

  private async send(): Promise<void> {
    const { buildingId, answerTemp: answer } = this;
    const reply = await ask('business/building/PlayerCultivationByTalk', { buildingId, answer });
    if (this.destroyed) return;
    if (reply)
      WndExerciseResult.open(3, reply.addLevel ?? 0, this.sectionId, +this.correctTemp, this.selectKeyType).openSuccessCloseCb = this;
    else this.retry();
  }

  private retry(): void {
    WndConfirmDialog.open('提示', '对话结果提交失败，是否重试？', (again) => (again ? this.send() : this.close()));
  }
}

WndMgr.register(WndStreetBuildingInteraction, E_WndPriority.Normal);
