// For the integral of many draws, a hero comes from the camp that the player chooses.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { CDHeroDrawReward } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { E_LuckDrawMgr, LuckDrawMgr } from '../../data/struct';
import { CommonConstant } from '../../shared/server_data/SDConstant';
import { WndGetHeroReward } from '../com/WndGetHeroReward';
import { closable } from '../kit/closable';
import { copies } from '../kit/copies';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { ask } from '../kit/requests';
import { GameIconUtils } from '../utils/GameIconUtils';
import { sortOut, starsOf } from './drawn';
import { WndDrawSubSelectInfo } from './WndDrawSubSelectInfo';

export class WndDrawSubSelect extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('ui/draw_card/draw_sub_select');
  }

  override initPrefabUI(): void {
    closable(this);
    // Taking a hero changes the integral, which brings show round again, so the bar and the
    // buttons need no update after the exchange.
    follow(this.need('camp_list'), () => this.show(), [LuckDrawMgr, E_LuckDrawMgr.HERO_DRAW_INTEGRAL]);
  }

  private show(): void {
    const { heroDrawIntegral } = MyServer.sdPlayer.luckDrawMgr;
    const needed = CommonConstant.HeroDrawIntegralExchange;
    const isEnough = heroDrawIntegral >= needed;
    // The bar stops at full while the text goes on counting: with 100 needed, 40 fills it to 0.4,
    // and 150 fills it to 1 but reads 150/100.
    fill(this, { integral_bar: Math.min(heroDrawIntegral / needed, 1), integral_num: `${heroDrawIntegral}/${needed}` });
    // One cell for each camp in the table; the first hero in its list lends the camp his picture.
    copies(this.need('camp_list'), this.need('camp_item'), CDHeroDrawReward.dataMap.getValues(), (cell, { id, hero }) => {
      fill(cell, {
        hero: GameIconUtils.getHeroDrawingSpr(hero[0]),
        camp: GameIconUtils.getCampUrl(id),
        btn_odds: () => WndDrawSubSelectInfo.open(id),
        // A gray button still answers a tap, with a tip that more draws are needed. Whether it is
        // enough was settled when the cell was filled.
        btn_take: () => (isEnough ? recruit(id) : SuspendTip.add('积分不足，继续招募即可获得')),
      });
      NodeUtils.need(cell, 'btn_take').gray = !isEnough;
    });
  }
}

/** His entrance tells who comes: no list of rewards before it. */
async function recruit(campId: number): Promise<void> {
  // Without a result nothing is opened, and the camps stay on screen as they were.
  const result = await ask('luck_draw/ExchangeHeroIntegral', { campId });
  if (!result) return;
  const heroes = sortOut(result, false).stars;
  // The two lists passed on below run in parallel: the star at each index belongs to the hero at
  // the same index. A hero without an entry gets 0.
  const stars = starsOf(result);
  WndGetHeroReward.open(
    heroes,
    heroes.map((id) => stars.get(id) ?? 0),
  );
}
