// The player's own page: he himself, his talents and his weapons.
import { ISync } from '../../api/event/ISync';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { E_ClientWeakGuide, E_RedPointType, E_TaskType as T } from '../../shared/enums';
import { Tabs } from '../kit/Tabs';
import { NEW_GUIDE_CONTENT_EVENT } from '../new_guide/guideEvents';
import { guideNode, wayToMansion, weakNode } from '../new_guide/guideNodes';
import { RedPointUtils } from '../utils/RedPointUtils';
import { initCharacterBox } from './character';
import { initTalentBox } from './practice';
import { initWeaponBox, WEAPON_TASKS } from './weapons';

const { BreakthroughKeyCanBreakthrough, weaponCanUpgrade, weaponCanStrengthen, weaponCanActivateResonance, PlayerSkinCanReplace } =
  E_RedPointType;

/**
 * The numbers are also the endings of the node names `page_tab_1` to `page_tab_3`. The lessons
 * below build a tab's name from them, so a changed number would tie a lesson to another button.
 */
export enum E_PlayerPage {
  Character = 1,
  Practice = 2,
  Weapons = 3,
}
const { Character, Practice, Weapons } = E_PlayerPage;

/** The tutorial looks for the tab, and asks to turn to it. */
const LESSONS: Readonly<Record<string, E_PlayerPage>> = {
  sel_player_main_talent_tap: Practice,
  sel_player_main_weapon_tap: Weapons,
  lock_player_main_weapon_tap: Weapons,
};

export class WndPlayerMain extends PrefabUIWnd {
  override fullScreen = true;
  override wndNeedReload = true;
  private tabs: Tabs<E_PlayerPage> | null = null;

  /**
   * The page asked for is kept in the closure until the prefab is there, because `show` looks up
   * nodes that exist only then.
   */
  override init(page: E_PlayerPage = Character): void {
    this.loadUIPrefab('ui/player/player_main', () => this.show(page));
  }

  /** The page that the player has before him. */
  get pageIndex(): E_PlayerPage {
    // Until `show` has built the tabs this answers Character, even if `init` was asked for another
    // page.
    return this.tabs?.key ?? Character;
  }

  private show(start: E_PlayerPage): void {
    const tabs = new Tabs<E_PlayerPage>(
      this,
      [
        { key: Character, button: 'page_tab_1', page: 'character_box', build: initCharacterBox },
        { key: Practice, button: 'page_tab_2', page: 'practice_box', build: initTalentBox },
        { key: Weapons, button: 'page_tab_3', page: 'weapon_box', build: initWeaponBox },
      ],
      start,
    );
    // Kept for `pageIndex`; the closures below use the local constant, which cannot be null.
    this.tabs = tabs;
    const [character, practice, weapons] = [1, 2, 3].map((i) => this.need(`page_tab_${i}`));
    RedPointUtils.setRedPoint(character, [[PlayerSkinCanReplace]]);
    RedPointUtils.setRedPoint(practice, [[BreakthroughKeyCanBreakthrough]]);
    RedPointUtils.setRedPoint(weapons, [[weaponCanUpgrade], [weaponCanStrengthen], [weaponCanActivateResonance]]);
    // Each test reads `tabs.key` when it is called, so the answer follows the tab that is open at
    // that moment. The client's own guide goes in negated, where the other two tabs pass task
    // types.
    weakNode(character, [-E_ClientWeakGuide.ReplacePlayerSkin], { test: () => tabs.key !== Character });
    weakNode(practice, [T.TalentLevelUpCount, T.TalentSkillCount], { test: () => tabs.key !== Practice });
    weakNode(weapons, WEAPON_TASKS, { test: () => tabs.key !== Weapons });

    const back = this.need('btn_back');
    const tellLeft = guideNode('leave_player', back);
    wayToMansion(back);
    // The lesson hears of the tap before the window closes.
    this.click('btn_back', () => {
      tellLeft();
      this.close();
    });
    // Two of the lessons point to Weapons, so that button gets two guide nodes and two listeners,
    // and one tap tells both.
    for (const [lesson, page] of Object.entries(LESSONS)) {
      const button = this.need(`page_tab_${page}`);
      const tellLesson = guideNode(lesson, button);
      button.on('touch-end', () => tellLesson(), this);
    }
    // The event carries the name of a lesson. Names outside the table leave the tab as it is;
    // `sel_player_main_talent_tap`, for one, opens Practice without a tap.
    ISync.on(NEW_GUIDE_CONTENT_EVENT, this, (name) => {
      if (name in LESSONS) tabs.open(LESSONS[name]);
    });
  }
}
