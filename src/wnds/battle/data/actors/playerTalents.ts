// The talents of a player that act on himself during a battle.
import type { Player } from '../../../../data/struct';
import type { PlayerActor } from '../../../../data/struct_battle';
import { E_BattleMode, E_BattleSkillSelType, E_BDActorEvent, E_BDWorldEvent, E_TalentSkill } from '../../../../shared/enums';
import { SDPlayer } from '../../../../shared/server_data/SDPlayer';
import { BDWorld } from '../BDWorld';
import { heal } from '../utils/effects';
import { rate } from '../utils/params';

/** What a talent does, for a player who has it: it takes all its numbers, and none of them may be 0. */
export function talentParams(owner: Player, talent: E_TalentSkill, needed: number): readonly number[] | null {
  const param = SDPlayer.getTalentSkillConfigParam(owner, talent)?.slice(0, needed);
  return param?.length === needed && param.every((one) => one !== 0) ? param : null;
}

export function initListener(player: PlayerActor): void {
  const { world } = player;
  const owner = BDWorld.getSDPlayer(player);

  const strong = talentParams(owner, E_TalentSkill.SSYJ, 2);
  if (strong) {
    player.on(E_BDActorEvent.ProcessToHit, player, (_target, hit) => {
      if (world.dice.chance(rate(strong[0]))) hit.power *= strong[1];
    });
  }
  const healing = talentParams(owner, E_TalentSkill.SY, 1);
  if (healing && world.battleMode === E_BattleMode.Boss) {
    world.on(E_BDWorldEvent.SelectSkillProcess, player, (_pick, origin) => {
      if (origin === E_BattleSkillSelType.LevelUp) heal(player, player, player.living.maxHpV * rate(healing[0]));
    });
  }
  const shield = talentParams(owner, E_TalentSkill.SSHZ, 2);
  const state = world.bossBattle?.getTalentSkill(player.campIndex);
  if (!shield || !state) return;
  state.shieldConfigTime = shield[0] * 1000;
  state.shieldConfigDef = shield[1];
  player.on(E_BDActorEvent.ProcessHit, state, (hit) => {
    if (!state.shieldOpen || state.shieldDef <= 0) return;
    state.shieldDef--;
    hit.skip = true;
  });
}

/** The shield comes back at its interval, whole, and takes one hit for each of its points. */
export function stepShield(player: PlayerActor): void {
  const { gameTime, bossBattle } = player.world;
  const state = bossBattle?.getTalentSkill(player.campIndex);
  if (!state || state.shieldConfigTime <= 0) return;
  if (state.shieldCreateTime === 0 || gameTime - state.shieldCreateTime >= state.shieldConfigTime) {
    state.shieldDef = state.shieldConfigDef;
    state.shieldCreateTime = gameTime;
    state.shieldOpen = true;
    player.dispatch(E_BDActorEvent.TalentShieldUpdate, true);
  } else if (state.shieldOpen && state.shieldDef <= 0) {
    state.shieldOpen = false;
    player.dispatch(E_BDActorEvent.TalentShieldUpdate, false);
  }
}
