// Where the entrances on the guild's map lead.

import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { SDGuild } from '../../shared/server_data/SDGuild';
import { GuildBase } from './GuildBase';
import { E_GuildEnter } from './GuildEnum';
import { WndGuildCooperation } from './WndGuildCooperation';
import { WndGuildMemberInfo } from './WndGuildMemberInfo';
import { WndGuildRedPacket } from './WndGuildRedPacket';
import { WndGuildShowInfo } from './WndGuildShowInfo';
import { WndGuildStore } from './WndGuildStore';
import { WndGuildTask } from './WndGuildTask';

/**
 * The type demands an entry for each E_GuildEnter, so a new entrance does not compile until it
 * leads somewhere. Pages that need more than the guild's info fetch it first and stay closed if
 * that fails.
 */
const PAGES: Readonly<Record<E_GuildEnter, () => unknown>> = {
  [E_GuildEnter.Info]: () => WndGuildMemberInfo.open(),
  async [E_GuildEnter.RedPacket]() {
    const packets = await GuildBase.reqToGetGuildRedPacket();
    if (packets) WndGuildRedPacket.open(packets);
  },
  async [E_GuildEnter.Cooperation]() {
    // The answer is only checked here, not handed to the window.
    if (await GuildBase.reqToGetGuildHelpInfo()) WndGuildCooperation.open();
  },
  [E_GuildEnter.Task]: () => WndGuildTask.open(),
  async [E_GuildEnter.Store]() {
    // Asked before the request: without a merchant there is no store to fetch, and the player gets
    // a tip.
    if (!SDGuild.isMerchantThere(GuildBase.curGuildBaseInfo?.goodsUpdateTime ?? 0)) {
      SuspendTip.add('商贾还没来，耐心等待一下啦~');
      return;
    }
    const store = await GuildBase.reqToGetGuildStoreInfo();
    if (store) WndGuildStore.open(store);
  },
};

/** All pages read what is known of the guild, which the other members change meanwhile. */
export async function openGuildPage(enter: E_GuildEnter): Promise<void> {
  // Entrances lead to the guilds to join as long as the player has none. If the info cannot be
  // fetched, nothing opens.
  if (!GuildBase.guildId) await findGuild();
  else if (await GuildBase.reqToGetGuildInfo()) await PAGES[enter]();
}

/** Guilds that the player could join. */
export async function findGuild(): Promise<void> {
  const guilds = await GuildBase.reqToGetRecommendGuild();
  // An empty list still opens the window, because a guild can be founded there.
  if (guilds) WndGuildShowInfo.open(guilds);
}
