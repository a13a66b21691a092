/*
 * Ties the guild to the rest of the game as soon as it is imported; the first two imports are
 * there only for what they register themselves. GuildBase and GuildPlayerMove are started by the
 * login steps, and GuildBase is cleared at logout. In between, a new guild id, a renewal and the
 * guild's map drive them.
 */
import './badges';
import './lessons';
import { IAsync } from '../../api/event/IAsync';
import { GuildMgr } from '../../data/struct';
import { E_GuildMgr } from '../../data/struct/guild';
import { enterSteps, logoutSteps } from '../../game/loginSteps';
import { SDKMain } from '../../sdk/SDKMain';
import { E_AsyncEvent, E_GameFeature, E_JumpType } from '../../shared/enums';
import { onNewValue, onRenewal } from '../kit/follow';
import { pageJump } from '../kit/pageJump';
import { pages } from '../utils/pages';
import { GuildBase } from './GuildBase';
import { E_GuildEnter } from './GuildEnum';
import { GuildPlayerMove } from './GuildPlayerMove';
import { openGuildPage } from './guildPages';
import { WndGuildMain } from './WndGuildMain';

enterSteps.fill('GuildBase.init', GuildBase.init);
enterSteps.fill('GuildPlayerMove.init', GuildPlayerMove.init);
logoutSteps.fill('GuildBase.destroy', GuildBase.destroy);
onNewValue(GuildBase, () => GuildBase.guildId, GuildBase.changeGuild, [GuildMgr, E_GuildMgr.GUILD_ID]);
// The new day has its own tasks, wishes and merchant.
onRenewal(GuildBase, GuildBase.loadAll);
IAsync.on(E_AsyncEvent.GuildMapCreateDestroy, GuildPlayerMove, GuildPlayerMove.changeMap);

// A function, so the name is read when it is asked for and follows a change of guild.
SDKMain.guildName = () => GuildBase.curGuildBaseInfo?.name ?? '';

pages.guild.bring(WndGuildMain);
pageJump(E_JumpType.GuildMain, () => WndGuildMain.open(), E_GameFeature.Guild);
const JUMPS = [
  [E_JumpType.GuildInfo, E_GuildEnter.Info],
  [E_JumpType.GuildRedPacket, E_GuildEnter.RedPacket],
  [E_JumpType.GuildCooperation, E_GuildEnter.Cooperation],
  [E_JumpType.GuildTask, E_GuildEnter.Task],
  [E_JumpType.GuildStore, E_GuildEnter.Store],
] as const;
// Unlike the jump to GuildMain, these go through openGuildPage(), which fetches the guild's info
// first and shows guilds to join if there is none.
for (const [jump, enter] of JUMPS) pageJump(jump, () => openGuildPage(enter), E_GameFeature.Guild);
