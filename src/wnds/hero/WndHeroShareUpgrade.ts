/*
 * Shows what the starting team's level gives now and at the next level, and what the step costs,
 * and lets the player take it. The rows are looked up from the team's level at each read, so
 * nothing has to be refreshed by hand: a level-up changes the team, and the followers draw the
 * values and costs again.
 */
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { StringUtils } from '../../api/utils/StringUtils';
import { CDChiefPower } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { type HeroMgr, StartingTeam } from '../../data/struct';
import { E_AsyncEvent } from '../../shared/enums';
import { SDRes } from '../../shared/server_data/SDRes';
import { closable } from '../kit/closable';
import { showFigure } from '../kit/figure';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { ask, EACH_TAP } from '../kit/requests';
import { guideNode } from '../new_guide/guideNodes';
import { CommonEffectUtils } from '../utils/CommonEffectUtils';
import { GameIconUtils, resIcon } from '../utils/GameIconUtils';
import { CHIEF_POWER } from './chiefPower';

/**
 * The position in this list picks the node, the first entry going to attr_upgrade_1, so the order
 * and length must match the layout. levelUp counts through the same list to shake the numbers.
 */
const VALUES: typeof CHIEF_POWER = [['等级', (row) => row.leavel], ...CHIEF_POWER, ['共享等级上限', (row) => row.shareLeavelMax]];

/** What the player has, red when it is too little, and what he needs. */
function costText(resId: number, needed: number): string {
  const held = SDRes.getResNum(MyServer.sdPlayer, resId);
  // Holding exactly the needed amount is enough: 100 of 100 is green, 99 of 100 red.
  const colour = held < needed ? '#ec3b3b' : '#27be1c';
  return `<b><color=${colour}>${StringUtils.getBigNumberShow(held)}</c><color=#512811>/${needed}</color>`;
}

export class WndHeroShareUpgrade extends PrefabUIWnd {
  private team = MyServer.sdPlayer.heroMgr.startingHero;

  override init({ startingHero }: HeroMgr): void {
    this.team = startingHero;
    this.loadUIPrefab('ui/hero/hero_share_upgrade');
  }

  private get row(): CDChiefPower | null {
    return CDChiefPower.getData(this.team.level);
  }

  private get next(): CDChiefPower | null {
    // Null at the highest level, which greys the button, hides the next values and makes levelUp
    // refuse.
    return CDChiefPower.getData(this.team.level + 1);
  }

  override initPrefabUI(): void {
    closable(this);
    for (const seat of this.team.getHeroKeys()) {
      // Seats count from 0 but their nodes from 1, so seat 0 fills chief_1. A seat without a hero
      // id above 0 gets no figure.
      const heroId = this.team.getHero(seat);
      if (heroId > 0) showFigure(this.need(`chief_${seat + 1}`), GameIconUtils.getHeroSkeletonUrl(heroId));
    }
    guideNode('chief_power_wnd', this.need('attr_upgrade_list'));
    follow(this, () => this.showValues(), StartingTeam);
    // Costs also depend on what the player holds, so they follow his resources besides the team.
    follow(this.need('upgrade_resource_box'), () => this.showCosts(), StartingTeam, E_AsyncEvent.PlayerResUpdate);
    this.click('button_upgrade', () => this.levelUp());
  }

  private showValues(): void {
    const { row, next } = this;
    this.need('button_upgrade').gray = !next;
    if (!row) return;
    for (const [i, [name, value]] of VALUES.entries())
      fill(this.need(`attr_upgrade_${i + 1}`), {
        name,
        previous_num: value(row),
        arrow_no_outline: !!next,
        next_num: next ? [true, value(next)] : null,
      });
  }

  private showCosts(): void {
    // The price of a step stands in the row it leads to: at level 7 the costs come from row 8. At
    // the highest level the present row's costs stay on view, and with no row at all both places
    // are empty.
    const { expendId = [], consumeNum = [] } = this.next ?? this.row ?? {};
    for (const i of [0, 1]) {
      const resId = expendId[i];
      fill(this, {
        [`resource_icon_${i + 1}`]: resId ? [true, resIcon(resId)] : null,
        [`resource_resume_${i + 1}`]: resId ? [true, costText(resId, consumeNum[i])] : null,
      });
    }
  }

  private async levelUp(): Promise<void> {
    // The window may have been closed during the request, so `destroyed` is read after the await
    // and no node is touched then.
    if (!this.next) SuspendTip.add('阵法已达最高等级');
    else if ((await ask('hero/StartingTeamLevelUp', {}, EACH_TAP)) && !this.destroyed)
      for (const i of VALUES.keys()) CommonEffectUtils.shake(this.need(`attr_upgrade_${i + 1}/next_num`));
  }
}
