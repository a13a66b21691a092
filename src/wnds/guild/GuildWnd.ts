import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';

/** A window for members of a guild alone: it closes when the player is none any more. */
export class GuildWnd extends PrefabUIWnd {}
