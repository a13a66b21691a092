// The lesson that shows the way to the club.
import { E_GameFeature, E_Guide_Main, E_Guide_Short_2 } from '../../shared/enums';
import { lesson } from '../new_guide/lessons';
import { isHome, isUnlocked } from '../new_guide/moments';
import { end, inOrder, press } from '../new_guide/stages';

// Counts as done as soon as the player has a guild, however he came to it; until then it waits for
// the home screen and the unlocked feature.
lesson(E_Guide_Main.Short_2, E_Guide_Short_2.GuildOpen, {
  done: ({ guildMgr }) => !!guildMgr.guildId,
  ready: () => isHome() && isUnlocked(E_GameFeature.Guild),
  stages: inOrder([press('enter_guild', { tip: 1000001 }), end]),
});
