// Whom the player takes along: one of his battle teams, which are saved with each change, or the line-up of a mode, which he saves
// himself.
import { ISync } from '../../../api/event/ISync';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../../api/nodes/wnd/SuspendTip';
import { StringUtils } from '../../../api/utils/StringUtils';
import { MyServer } from '../../../data/MyServer';
import { HeroMgr } from '../../../data/struct';
import type { SceneNode } from '../../../engine';
import { E_BattleFormations } from '../../../shared/enums';
import { SDPlayer } from '../../../shared/server_data/SDPlayer';
import { isSeatReached, levelOfSeat } from '../../../shared/server_data/terms';
import { closable } from '../../kit/closable';
import { fill } from '../../kit/fill';
import { onChange } from '../../kit/follow';
import { ask } from '../../kit/requests';
import { NEW_GUIDE_CONTENT_EVENT } from '../../new_guide/guideEvents';
import { guideNode } from '../../new_guide/guideNodes';
import { BattleFormationsUtils, modes } from './BattleFormationsUtils';
import { Formation, saveTeam } from './Formation';
import type { HeroChoice } from './heroChoice';
import { heroChoice } from './heroChoice';
import { showSeat } from './seats';

const SEATS = 6;
/** What the teams' tabs take from the heroes. */
const TABS_HEIGHT = 80;
const { Com, Dominator } = E_BattleFormations;

/**
 * Each edit goes through `Formation.change`, which alters the seats, calls `draw` and then
 * `callSaveApi`; after a refusal it puts the seats back and draws again. For a team that call
 * reaches the server, for a mode it only marks the line-up as unsaved until the button is pressed.
 */
export class WndBattleFormations extends PrefabUIWnd {
  private readonly formation = new Formation(SEATS, () => this.draw());
  /**
   * Tested for truth throughout: a falsy kind means the battle teams, any other a mode.
   */
  private kind = Com;
  /** The team that is shown. */
  private selectTeamId = 0;
  /**
   * Used for modes only. It decides whether their button is shown.
   */
  private isUnsaved = false;
  private cards: HeroChoice | null = null;

  override init(kind: E_BattleFormations = Com): void {
    // The dominators' line-up has a window of its own.
    this.kind = kind === Dominator ? Com : kind;
    this.loadUIPrefab('ui/battle/battle_formations');
  }

  override initPrefabUI(root: SceneNode): void {
    const { formation } = this;
    closable(this);
    this.selectTeamId = MyServer.sdPlayer.heroMgr.onBattleTeam;
    // The seats are filled before the cards are made, because `heroChoice` already asks who is
    // seated when it first sorts.
    if (this.kind) formation.take(modes[this.kind]?.stored() ?? []);
    else formation.takeTeam(this.selectTeamId);
    if (this.kind) this.leaveOutTeams();
    // Empty is not enough: the player must also have reached the seat.
    const hasRoom = (): boolean => formation.seats.some((id, seat) => id <= 0 && isSeatReached(MyServer.sdPlayer, seat));
    this.cards = heroChoice(this.need('main_box'), { isSeated: formation.has, tap: (heroId) => this.toggle(heroId), hasRoom });
    guideNode('leave_battle_formation', this.need('new_guide_node'));
    this.initButton();
    // The place of a tab in the list, from 0, is its team id; `draw` relies on the same.
    for (const [teamId, tab] of this.need('team_select_list').children.entries()) fill(tab, { '': () => this.chooseTeam(teamId) });
    // Draws the seats as they are and does not take the team again, so a change still on its way
    // to the server stays visible.
    onChange(root, () => this.draw(), HeroMgr);
    this.draw();
  }

  /** A mode has one line-up only. */
  private leaveOutTeams(): void {
    const [box, camps, list] = ['hero_show_box', 'camp_btn_box', 'scroll_view_root'].map((name) => this.need(name));
    fill(this, { team_select_list: false });
    box.height -= TABS_HEIGHT;
    camps.y += TABS_HEIGHT;
    list.height += TABS_HEIGHT;
    // Half of the added height: with its anchor in the middle, the list keeps its lower edge and
    // rises by the full 80 at the top.
    list.y += TABS_HEIGHT / 2;
    NodeUtils.updateAlignment(list);
  }

  /**
   * Only shows the team. The one used in battle stays the same until `useTeam`.
   */
  private chooseTeam(teamId: number): void {
    this.selectTeamId = teamId;
    this.formation.takeTeam(teamId);
    this.draw();
  }

  private draw(): void {
    // A refused save draws once more after its reply, and by then the window may be closed.
    if (this.destroyed) return;
    const { formation, kind, selectTeamId: teamId, isUnsaved } = this;
    const { sdPlayer } = MyServer;
    for (const [seat, heroId] of formation.seats.entries()) {
      const node = this.need(`seat_${seat + 1}`);
      showSeat(node, heroId, isSeatReached(MyServer.sdPlayer, seat) ? null : `馆长${levelOfSeat(seat)}级`);
      // The handler keeps the hero of this draw, so it is set anew each time; on an empty seat it
      // does nothing.
      fill(node, { move_click: () => heroId > 0 && formation.clear(heroId, this.callSaveApi) });
    }
    // Each part is rounded down by itself: 10.6 and 20.7 give 30, not 31.
    const own = Math.floor(SDPlayer.getPlayerAttrPower(sdPlayer)) + Math.floor(SDPlayer.getBattleHerosPower(sdPlayer, formation.heroes));
    const power = kind ? own : Math.floor(SDPlayer.getBattleTotalPower(sdPlayer, teamId));
    const isOther = teamId !== sdPlayer.heroMgr.onBattleTeam;
    // A mode offers its button while something is unsaved, a team while it is not the one in use.
    fill(this, {
      zhanli_num: `战力 ${StringUtils.getBigNumberShow(power)}`,
      button_activate: kind ? isUnsaved : isOther,
      activated: !kind && !isOther,
    });
    for (const [id, tab] of this.need('team_select_list').children.entries()) fill(tab, { selected: id === teamId });
    // Seated heroes come first among the cards, so each change of seats may alter their order.
    this.cards?.sort();
  }

  // ---- heroes ----

  private toggle(heroId: number): void {
    const { formation } = this;
    const free = formation.seats.findIndex((id) => id <= 0);
    // Comes before the tests for room, so that a tap can still take a hero out of a full line-up.
    if (formation.has(heroId)) formation.clear(heroId, this.callSaveApi);
    else if (free < 0) SuspendTip.add('当前编队人数已满，无法上阵');
    else if (!isSeatReached(MyServer.sdPlayer, free)) SuspendTip.add('经验不足');
    else formation.change({ [free]: heroId }, this.callSaveApi);
  }

  /**
   * An arrow function, since it is handed over without its object. A mode answers true at once, so
   * `Formation` never takes its change back; a team sends its seats with the change already in
   * them.
   */
  private readonly callSaveApi = async (): Promise<boolean> => {
    if (!this.kind) return saveTeam(this.selectTeamId, this.formation.seats);
    this.isUnsaved = true;
    this.draw();
    return true;
  };

  // ---- saved, or taken into battle ----

  private initButton(): void {
    const button = this.need('button_activate');
    const told = guideNode('use_hero_to_team', button);
    fill(button, { text: this.kind ? '保 存' : '启 用' });
    this.click('button_activate', () => {
      if (this.kind) this.saveMode();
      else {
        this.useTeam();
        told();
      }
    });
  }

  private async saveMode(): Promise<void> {
    // After a refusal `isUnsaved` stays set, and the button remains for another try.
    if (!(await BattleFormationsUtils.saveFormations(this.kind, this.formation.heroes))) return;
    SuspendTip.add('队伍设置成功！');
    this.isUnsaved = false;
    this.draw();
  }

  private async useTeam(): Promise<void> {
    const teamId = this.selectTeamId;
    // Goes by the team as the player's data has it, not by the seats on screen.
    const stored = MyServer.sdPlayer.heroMgr.getHeroTeam(teamId)?.getHeroValues() ?? [];
    if (stored.some((id) => id > 0)) {
      const isUsed = !!(await ask('hero/UseBattleTeam', { teamId }));
      // Sent after a failure too, with false.
      ISync.dispatch(NEW_GUIDE_CONTENT_EVENT, 'use_hero_to_team', isUsed);
    } else SuspendTip.add('当前无上阵英雄，无法启用');
  }
}
