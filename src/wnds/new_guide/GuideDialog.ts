// Somebody says a line; a tap on it leads the lesson on.
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../api/timer/ITimer';
import { assign } from '../../api/utils/assign';
import { CDCustomer, CDGuideDialog, CDHeroBase, CDNpc } from '../../data/excel';
import { SGuideDialog } from '../../data/struct_business/guide';
import { E_HeroConfigId } from '../../shared/enums';
import { GameIconUtils } from '../utils/GameIconUtils';
import { heroPicture } from '../utils/heroCards';
import { GuideMain } from './GuideMain';
import { WndGuideDialog } from './WndGuideDialog';

type Speaker = readonly [picture: string, name: string];

/** By kind of speaker: the player, a customer, a hero, an NPC. */
const SPEAKERS: readonly ((id: number) => Speaker)[] = [
  () => [GameIconUtils.getPlayerFullPicture(), '馆长'],
  (id) => [GameIconUtils.getCustomerImgUrl(id), CDCustomer.getData(id)?.name ?? `神客${id}`],
  (id) => [heroPicture(id), CDHeroBase.getData(id)?.name ?? `神英${id}`],
  (id) => [GameIconUtils.getNpcImage(id), CDNpc.getData(id)?.name ?? `神机${id}`],
];

/**
 * The line itself is kept in guideState.dialog, so open() fills a new record there before it
 * refreshes or opens the window.
 */
export class GuideDialog {
  /** With `notSetNextStep` a tap leaves the lesson where it is. */
  static open(dialogId: number, notSetNextStep = false): void {
    const row = CDGuideDialog.getData(dialogId);
    if (!row) {
      console.error(`找不到对话配置 ${dialogId}`);
      // A missing row must not halt the lesson, so it moves on by itself. The call is put off
      // because a stage may open its line while nextStep() is still running it; the mark drops the
      // call if that stage has ended by then.
      const stage = GuideMain.markStep();
      ITimer.callLater(GuideMain, () => GuideMain.isMarkStepSame(stage) && GuideMain.nextStep());
      return;
    }
    const [head, speakerName] = speakerOf(row);
    // The fresh record has a new uniqId, by which nextStep() knows that this line belongs to the
    // new stage and leaves it open.
    assign(GuideDialog.createNew(), { head, speakerName, speakContent: row.content, config: row, notSetNextStep });
    const wnd = WndMgr.getWindowsByClass(WndGuideDialog);
    if (wnd) wnd.updateWold();
    else WndGuideDialog.open();
  }

  static close(): void {
    WndMgr.close(WndGuideDialog);
    // An open dialog counts as asking for a tap, so whether touches are held back is worked out
    // again now, not at the next frame.
    GuideMain.checkSwallowEvent();
  }

  static createNew(): SGuideDialog {
    const { guideState } = GuideMain;
    // The former record ends here, so callers should not keep one beyond the next line.
    guideState.dialog?.destroy();
    guideState.dialog = SGuideDialog.create();
    return guideState.dialog;
  }
}

function speakerOf({ headType, headId }: CDGuideDialog): Speaker {
  // headType is the index into SPEAKERS, so the order there must match the table: 2 with headId 7
  // gives hero 7. Any type without an entry falls through to ChangE.
  const speaker = SPEAKERS[headType];
  if (speaker) return speaker(headId);
  console.warn(`未知的头像类型 ${headType}-${headId}`);
  return [heroPicture(E_HeroConfigId.ChangE), CDHeroBase.getData(E_HeroConfigId.ChangE)?.name ?? `神秘${E_HeroConfigId.ChangE}`];
}
