// The player wishes for pieces of a hero.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { CDGuildHelp, CDHeroBase } from '../../data/excel';
import type { SceneNode } from '../../engine';
import { E_HeroCamp, E_ResId, E_RewardType } from '../../shared/enums';
import { SDHeroAttribute } from '../../shared/server_data/SDHeroAttribute';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { ask } from '../kit/requests';
import { countRes } from '../kit/resCounter';
import { showRewards } from '../kit/rewards';
import { rows } from '../kit/rows';
import { Tabs } from '../kit/Tabs';
import { GameItemUtils } from '../utils/GameItemUtils';
import { GuildWnd } from './GuildWnd';

/**
 * Means no filter, because heroes tests for a camp that is 0; no real camp may therefore have this
 * number.
 */
const ALL = 0;
/**
 * The numbers also make up the names of the tab buttons, so a new camp needs a node called camp_
 * with its number.
 */
const CAMPS = [ALL, E_HeroCamp.Fighter, E_HeroCamp.Exorcist, E_HeroCamp.Magician];

export class WndGuildPublishWish extends GuildWnd {
  /**
   * Survives a change of camp: a hero that the filter now hides is still the one that gets
   * published.
   */
  private chosen: CDHeroBase | null = null;

  override init(): void {
    this.loadUIPrefab('ui/guild/guild_publish_wish');
  }

  override initPrefabUI(): void {
    closable(this);
    countRes(this.need('stamp_num'), E_ResId.GuildHelpStamp);
    countRes(this.need('coin_num'), E_ResId.GuildCoin);
    // Leaves out heroes whose score has no row in CDGuildHelp, as the number of pieces is read
    // from there.
    const heroes = (camp: number): CDHeroBase[] =>
      CDHeroBase.dataMap.getValues().filter((hero) => (!camp || hero.camp === camp) && CDGuildHelp.getData(hero.score));
    const template = NodeUtils.need(this, 'hero_item');
    // Done on the template before rows uses it, so the cells need no such setup of their own.
    GameItemUtils.setRewardItemDef(NodeUtils.need(template, 'hero'));
    const draw = (cell: SceneNode, hero: CDHeroBase): void => {
      GameItemUtils.showAllForRewardType(NodeUtils.need(cell, 'hero'), hero.id, null, E_RewardType.Hero, true);
      // The whole list is drawn again, since the outline has to leave the former hero as well as
      // appear on the new one.
      const choose = (): void => {
        this.chosen = hero;
        cells.show();
        this.showChosen(hero);
      };
      fill(cell, { outline: hero === this.chosen, '': choose });
    };
    const cells = rows(this, 'scroll_view_root', 'hero_item', () => heroes(ALL), draw, { cellDx: 12, cellDy: 12, paddingTop: 10 });
    // A change of camp hands the rows another list and leaves the choice alone.
    new Tabs<number>(
      this,
      CAMPS.map((key) => ({ key, button: `camp_${key}` })),
      ALL,
      (camp) => cells.show(heroes(camp)),
    );
    // Nothing is chosen yet, so the prompt stands where showChosen later puts the hero.
    fill(this, { chosen_box: false, prompt: true, btn_confirm: () => this.publish() });
  }

  private showChosen({ id, name, score }: CDHeroBase): void {
    fill(this, { chosen_box: true, prompt: false, chosen_name: name });
    // The same row that let the hero into the list tells how many pieces a wish brings.
    const pieces = CDGuildHelp.getData(score)?.rewardNum ?? 0;
    showRewards(this.need('reward_list'), [[E_RewardType.Res, SDHeroAttribute.getHeroPieceId(id), pieces]], { scale: 0.7 });
  }

  private async publish(): Promise<void> {
    // Without a choice there is only a hint. If the request fails, the window stays open with the
    // hero still chosen, ready for another try.
    if (!this.chosen) SuspendTip.add('选择一个格斗家进行许愿');
    else if (await ask('guild/PublishHelp', { heroId: this.chosen.id })) this.close();
  }
}
