/*
 * Lets a member change what the guild says of itself. The window fills a GuildForm with the saved
 * values, or with a draft kept from a failed save, and on the button reads the form and sends it.
 * The draft lives outside the window, so it outlasts the closing that follows each attempt to
 * send.
 */
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { MyServer } from '../../data/MyServer';
import { fill } from '../kit/fill';
import { oneAtATime } from '../utils/oneAtATime';
import { GuildBase, type GuildLook } from './GuildBase';
import { GuildForm } from './GuildForm';
import { GuildWnd } from './GuildWnd';

/** What the player's last form was refused, or never sent: the next one for the same club begins with it. */
let unsaved: { readonly id: string; readonly look: GuildLook } | null = null;

/**
 * The player is part of the key, so a draft does not turn up for another login.
 */
const formOf = (guildId: string): string => `${MyServer.sdPlayer.playerId} ${guildId}`;

export class WndGuildChangeInfo extends GuildWnd {
  override fullScreen = true;

  override init(): void {
    this.loadUIPrefab('ui/guild/guild_change_info');
  }

  override initPrefabUI(): void {
    fill(this, { btn_back: () => this.close() });
    const info = GuildBase.curGuildBaseInfo;
    if (!info) return;
    const { _id, name, notice, iconShape, iconImg, iconColor, isNeedApproval, joinNeedLevel, tagArr } = info;
    const saved = { notice, iconShape, iconImg, iconColor, isNeedApproval, joinNeedLevel, tagArr };
    const look = unsaved?.id === formOf(_id) ? unsaved.look : saved;
    // A draft is offered once; closing the window without another failed save drops it.
    unsaved = null;
    const form = new GuildForm(this.need('guild_form'), look, { free: '无限制', from: '级以上' });
    fill(this, { guild_name: name, btn_create: oneAtATime(() => this.save(form)) });
  }

  private async save(form: GuildForm): Promise<void> {
    const look = await form.read();
    // The form refused the notice, so the window stays open for another try.
    if (!look) return;
    // Taken before the request, so that a draft is filed under the guild it was sent for.
    const id = formOf(GuildBase.guildId);
    if (await GuildBase.reqToEditGuild(look)) SuspendTip.add('保存成功');
    else unsaved = { id, look };
    this.close();
  }
}
