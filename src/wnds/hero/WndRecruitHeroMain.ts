/*
 * Shows a visiting hero whom the player can recruit until the visit ends, if one of his own
 * properties is high enough. The visit comes in through init and stays the same; what changes is
 * the player's property, and draw runs again when it does. Depending on the condition the player
 * gets a button to recruit or one that leads to training. The window closes when time runs out,
 * after a successful recruitment or after a successful jump.
 */
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { TimerUtils } from '../../api/timer/TimerUtils';
import { CDHeroBase, type CDPlayerExp, CDPlayerProperty } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { E_Player, Player } from '../../data/struct';
import { E_JumpType } from '../../shared/enums';
import { CEPlayerExp } from '../../shared/excel_extend/player';
import { SDHeroRecruit, type Visit } from '../../shared/server_data/SDHeroRecruit';
import { closable } from '../kit/closable';
import { countDown } from '../kit/countDown';
import { showFigure } from '../kit/figure';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { claim } from '../kit/requests';
import { GameIconUtils } from '../utils/GameIconUtils';
import { JumpPageUtils } from '../utils/JumpPageUtils';

/**
 * Without a row this gives "Lv.0 " and no name, so the texts can be built even if the table has no
 * entry.
 */
const rank = (row: CDPlayerExp | null | undefined): string => `Lv.${row?.level ?? 0} ${row?.name ?? ''}`;
const marked = (text: string): string => `<color=#e9653c>${text}</c>`;

export class WndRecruitHeroMain extends PrefabUIWnd {
  override init(visit: Visit): void {
    const { heroId, endTime } = visit;
    this.loadUIPrefab('ui/hero/recruit_hero_main', () => {
      closable(this);
      showFigure(this.need('skeleton_node'), GameIconUtils.getHeroSkeletonUrl(heroId));
      countDown(this.need('count_down'), endTime, { text: (ms) => `倒计时：${TimerUtils.getTimeDesc(ms, 1)}`, done: () => this.close() });
      // Stays open if the jump fails, so the player doesn't lose the visit from view.
      this.click('btn_exercise', () => JumpPageUtils.storePage(E_JumpType.PlayerE, null, (ok) => ok && this.close()));
      this.click('btn_recruit', async () => {
        // A refused request leaves the window open for another try.
        if (await claim('hero/RecruitHero', { heroId })) this.close();
      });
      // draw has no other caller, so the first drawing comes from here as well as the later ones.
      follow(this, () => this.draw(visit), [Player, E_Player.PROPERTY]);
    });
  }

  private draw(visit: Visit): void {
    const player = MyServer.sdPlayer;
    const { heroId, dimension, level } = visit;
    const hero = CDHeroBase.getData(heroId)?.name ?? '';
    const name = CDPlayerProperty.getData(dimension)?.type ?? '';
    const icon = GameIconUtils.getPlayerAttrUrl(dimension);
    // The table is looked up by property first, then by level. The same text serves the condition
    // and the tip.
    const wanted = rank(CEPlayerExp.levelAllConfig.get(dimension)?.get(level));
    // One flag drives four nodes: can and btn_recruit show together, can_not and btn_exercise show
    // in the opposite case.
    const can = SDHeroRecruit.canRecruit(player, visit);
    fill(this, {
      hero_name: hero,
      'speech/icon': icon,
      need_level: `Lv.${level}`,
      attr_icon: icon,
      attr_name: name,
      reach_condition: wanted,
      attr_level: rank(CEPlayerExp.getConfig(dimension, player.getProperty(dimension))),
      can,
      btn_recruit: can,
      can_not: !can,
      btn_exercise: !can,
      can_not_tip: `<color=#512811>馆长的${marked(name)}需要达到${marked(wanted)}，${hero}才会对格斗馆感兴趣。</color>`,
    });
  }
}
