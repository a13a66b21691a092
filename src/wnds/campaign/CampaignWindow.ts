// What the windows of the campaign have in common: where the player stands, what he has, and the ways on from there.
import { ISync } from '../../api/event/ISync';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../api/timer/ITimer';
import { StringUtils } from '../../api/utils/StringUtils';
import { CDChapterShowConfig, CDGeneralCount } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { Chapter } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { E_AsyncEvent, E_BIZConfig, E_ResId, E_SyncEvent } from '../../shared/enums';
import { SDChapter } from '../../shared/server_data/SDChapter';
import type { BattleLayer } from '../battle/layers/BattleLayer';
import { addEntry } from '../business/hud/entry';
import { initMainTaskInfo } from '../business/hud/quests';
import { WndMansion } from '../business/mansion/WndMansion';
import { SuspendTip } from '../com/SuspendTip';
import { WndBuyResDialog } from '../com/WndBuyResDialog';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { guideNode, wayToMansion } from '../new_guide/guideNodes';
import { GameIconUtils } from '../utils/GameIconUtils';
import { PrefabUIWnd } from '../utils/PrefabUIWnd';
import { pages } from '../utils/pages';
import { campaignEntries } from './entries';
import { showFightButton } from './fightBoss';
import { tellNews } from './news';
import { showSteps, stepsOfStage } from './steps';

const NO_PLANET = 'images/dynamic_icon/chapter/def_icon';
/** By the kind of the next stage. */
const KINDS = ['ZD_icon_unBoss', 'icon_jingying', 'ZD_icon_boss'];

/**
 * Subclasses supply the battle and call liftWhenReady; initUI then binds the HUD to the player's
 * data by follow, so each part is drawn again by its own events.
 */
export abstract class CampaignWindow extends PrefabUIWnd {
  /**
   * Null as long as there is no battle. It is asked again in each frame of liftWhenReady, so it
   * may change in between.
   */
  abstract get battleLayer(): BattleLayer | null;

  constructor() {
    super();
    // The event is a question: whoever sends it passes an array and reads the answer from its
    // first place.
    ISync.on(E_SyncEvent.IsInAutoBattle, this, (answer) => void (answer[0] = true));
  }

  protected initUI(hud: SceneNode): void {
    initMainTaskInfo(hud);
    const steps = stepsOfStage();
    // Without steps there is nothing to show or fight, so the player is sent home before anything
    // below is set up.
    if (!steps.length) {
      WndMansion.tryToReturn(() => this.close());
      SuspendTip.add('载入关卡配置信息异常');
      return;
    }
    for (const entry of campaignEntries) addEntry(hud, entry);
    this.initBack();
    follow(this.need('top_bg'), () => this.showStage(), Chapter.TOTAL_EVENT_ID);
    fill(hud, { btn_add_energy: () => WndBuyResDialog.open(E_ResId.Energy), chapter_icon: () => pages.chapterSelect.open() });
    follow(this.need('energy_bg'), () => this.showEnergy(), E_AsyncEvent.PlayerResUpdate);
    // Listens to the chapter, too, so showsPower is asked again when the stage changes.
    follow(this.need('zhanli_bg'), () => this.showPower(), E_AsyncEvent.AllUpdateShowNode, Chapter.TOTAL_EVENT_ID);
    showSteps(this.need('progress_ks_bg'), steps);
    showFightButton(this.need('fight_boss_btn'));
    tellNews(this);
  }

  private initBack(): void {
    const button = this.need('btn_back');
    // One button under two guide names. Each guideNode returns a function that reports the click
    // for its name.
    const told = ['leave_auto_fight', 'go_to_mansion_for_guide'].map((name) => guideNode(name, button));
    wayToMansion(button);
    this.click('btn_back', () => {
      // The guide hears of the click before the window begins to close.
      for (const tell of told) tell();
      WndMansion.tryToReturn(() => this.close());
    });
  }

  private showStage(): void {
    const { chapterId, bossLevel } = MyServer.sdPlayer.chapter;
    const chapter = CDChapterShowConfig.getData(chapterId);
    // Used as an index into KINDS: 2 shows ZD_icon_boss and hides the other two. A stage without a
    // config counts as 0.
    const kind = SDChapter.getChapterConfig(MyServer.sdPlayer, 1)?.gotoBossType ?? 0;
    fill(this.need('top_bg'), {
      auto_level_word: `第${bossLevel}关`,
      ...Object.fromEntries(KINDS.map((name, i) => [name, i === kind])),
      'chapter_icon/icon': chapter ? GameIconUtils.getPlanetSpr(chapterId) : NO_PLANET,
      chapter_label: chapter?.name || '神秘',
    });
  }

  private showEnergy(): void {
    // With 35 in hand and a limit of 120 the label reads 35/120; without a row in the table it
    // reads 35/0.
    const limit = CDGeneralCount.getData(E_ResId.Energy)?.maxLimit ?? 0;
    fill(this, { energy_show: `${MyServer.sdPlayer.getRes(E_ResId.Energy)}/${limit}` });
  }

  /**
   * For subclasses to override. It is read at each drawing, so the answer may depend on the
   * current state.
   */
  protected get showsPower(): boolean {
    return true;
  }

  private showPower(): void {
    fill(this, { zhanli_bg: this.showsPower, score: StringUtils.getBigNumberShow(MyServer.sdPlayer.playerInfo.power) });
  }

  /** Opens the curtain when screen and battle can be seen, or when that takes too long. */
  protected liftWhenReady(lift: () => void): void {
    const since = ITimer.getFrameTime();
    const look = (): void => {
      // A loaded screen isn't enough: the battle must exist and be active in the tree as well.
      const isReady = this.prefabUINodeLoaded && !!this.battleLayer?.activeInHierarchy;
      // The time runs from the call of liftWhenReady. Once TransWaitTime is reached, the curtain
      // opens even if something is still missing.
      if (!isReady && ITimer.getFrameTime() - since < E_BIZConfig.TransWaitTime) return;
      // Ends the loop before lift is called, so the curtain is lifted only once.
      ITimer.clear(this, look);
      lift();
      NodeUtils.wantToCleanImageRes(true);
    };
    ITimer.frameLoop(1, this, look);
  }
}
