// The fight of a raid: the player and his team against those of the school that he has come to. Whoever gives up has lost.

import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../../api/timer/ITimer';
import { assign } from '../../../api/utils/assign';
import { CDMiniWorldConst } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import type { Player } from '../../../data/struct';
import { BattleRecordParam } from '../../../data/struct';
import type { PlayerActor, SBDWorld } from '../../../data/struct_battle';
import type { SceneNode } from '../../../engine';
import { E_BattleConfig, E_BattleType, E_BDWorldEvent, E_MiniWorldConstant, E_NumDepth } from '../../../shared/enums';
import { SDPlayer } from '../../../shared/server_data/SDPlayer';
import { BDWorld } from '../../battle/data/BDWorld';
import { Bonus } from '../../battle/data/utils/stats';
import { holdInRing } from '../../battle/modes/launch';
import { BattleWindow } from '../../battle/ui/BattleWindow';
import { showPerson } from '../../kit/person';

/**
 * Runs the raid's fight inside the shared battle window: init starts the world and wires up its
 * end, hudLoaded then fills both sides' panels from the world's fighters.
 */
export class WndMonopolyBattle extends BattleWindow {
  /**
   * Set at the start of init, before the battle begins, because hudLoaded reads it to fill the
   * rival's panel.
   */
  private opponent!: Player;

  /** The opponent's record outlives the window. `end` comes once; the battle stands still from then on. */
  override init(opponent: Player, hasDefend: boolean, lift: () => void, end: (isWin: boolean, world: SBDWorld) => unknown): void {
    this.opponent = opponent;
    const param = BattleRecordParam.create({ playType: E_BattleType.MonopolyBattle });
    assign(param, { unCareTalentSelectSkill: true, unCareFirstPaySelectSkill: true, unSelectSkill: true });
    // Key 1 is the rival's camp, the same number under which defend fetches the fighters to
    // strengthen.
    BDWorld.otherPlayerMap.put(1, opponent);
    this.begin(param, { hud: 'ui/monopoly/monopoly_battle', lift }, () => {
      const { world } = this.battleLayer;
      holdInRing(world);
      if (hasDefend) defend(world);
      world.on(E_BDWorldEvent.BossFightComplete, this, (isWin) => void end(isWin, world));
    });
  }

  protected override hudLoaded(hud: SceneNode): void {
    const [own, rival] = this.battleLayer.world.getCampPlayerValues();
    showSide(NodeUtils.need(hud, 'myself'), MyServer.sdPlayer, own);
    showSide(NodeUtils.need(hud, 'rival'), this.opponent, rival);
  }
}

/** A shield gives the opponent and his heroes more HP. */
function defend(world: SBDWorld): void {
  // Without a config row the share is 0, so the shield adds nothing.
  const share = (CDMiniWorldConst.getData(E_MiniWorldConstant.defendAddHp)?.param ?? 0) / E_BattleConfig.PERCENT_BASE;
  // The rival may have no heroes, and the filter drops a missing player.
  for (const { living } of [world.getCampPlayer(1), ...(world.getCampHero(1)?.getCampHeroValues() ?? [])].filter((one) => !!one)) {
    if (!living) continue;
    Bonus.share(living.maxHp, E_NumDepth.TimeSkillBuff, share);
    // The current HP is raised to the new maximum, rounded down; otherwise the shielded side would
    // begin wounded.
    living.hp = Math.floor(living.maxHpV);
  }
}

/**
 * Fills the name part even when the fighter is missing; only the HP bar needs one.
 */
function showSide(panel: SceneNode, player: Player, fighter: PlayerActor | undefined): void {
  showPerson(panel, SDPlayer.playerDataToPlayerInfo(player), undefined, false);
  if (!fighter) return;
  const { living } = fighter;
  const bar = NodeUtils.need(panel, 'bar');
  // The full width is read once, before the loop shrinks the bar. With a width of 200, a fighter
  // at 30 of 120 HP gets 50.
  const full = bar.width;
  ITimer.frameLoop(1, bar, () => {
    // At 0 HP the bar is hidden altogether.
    bar.active = living.hp > 0;
    bar.width = (full * living.hp) / living.maxHpV;
  });
}
