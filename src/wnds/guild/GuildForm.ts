// What a guild says of itself: flag, notice, tags, and who can join. Its founder fills it in, its leaders change it.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { ApiUtils } from '../../api/utils/ApiUtils';
import { assign } from '../../api/utils/assign';
import { CDGuildLabel } from '../../data/excel';
import { EditBox, type SceneNode } from '../../engine';
import { GuildConstant } from '../../shared/server_data/SDConstant';
import { checkText, E_TextScene } from '../kit/checkText';
import { fill } from '../kit/fill';
import { DropDown } from './DropDown';
import type { GuildLook } from './GuildBase';
import { GuildItemUtils } from './GuildItemUtils';
import { WndGuildIconSelect } from './WndGuildIconSelect';

interface Words {
  /** For a guild that takes everybody … */
  readonly free: string;
  /** … and behind the level that others ask for. */
  readonly from: string;
}

const SLOTS = [1, 2, 3];
const CHOSEN = ApiUtils.rgba(0x5a2f2f);
const PLAIN = ApiUtils.rgba(0x7f6440);

/** A tag has one place at most: whoever chooses it again takes it away there. */
export function placeTag(tags: Map<number, number>, slot: number, tag: number): void {
  const before = SLOTS.find((one) => tags.get(one) === tag);
  if (before) tags.delete(before);
  tags.set(slot, tag);
}

export class GuildForm {
  private readonly look: GuildLook;
  private readonly tagSelectMap = new Map<number, number>();
  private selLimitLevel: number;

  /** For a copy of the layout "ui/guild/guild_form". */
  constructor(
    private readonly root: SceneNode,
    look: GuildLook,
    private readonly words: Words,
  ) {
    this.look = { ...look };
    this.selLimitLevel = look.joinNeedLevel;
    // The server takes none that a release has removed.
    for (const [i, tag] of look.tagArr.entries()) if (CDGuildLabel.getData(tag)) this.tagSelectMap.set(i + 1, tag);
    this.initFlag();
    this.initNotice();
    this.initTagShowList();
    this.initSelectLevelList();
    this.showTags();
    this.showRule();
  }

  private initFlag(): void {
    const { root, look } = this;
    const flag = NodeUtils.need(root, 'guild_flag');
    const choose = ([iconShape, iconImg, iconColor]: readonly number[]): void => {
      assign(look, { iconShape, iconImg, iconColor });
      // The form may have been closed under the choice.
      if (flag.isValid) GuildItemUtils.showFlagOf(flag, look);
    };
    fill(root, { area_flag: () => WndGuildIconSelect.open([look.iconShape, look.iconImg, look.iconColor], choose) });
    GuildItemUtils.showFlagOf(flag, look);
  }

  private initNotice(): void {
    const box = NodeUtils.need(this.root, 'edit_box', EditBox);
    const count = (): void => fill(this.root, { limit_num: `${box.text.length}/${GuildConstant.NoticeLength}` });
    box.maxLength = GuildConstant.NoticeLength;
    box.text = this.look.notice;
    box.events.push(count);
    count();
  }

  private initTagShowList(): void {
    const tags = CDGuildLabel.dataMap.getKeys();
    for (const slot of SLOTS) {
      const [opener, list] = [`select_${slot}`, `select_down_${slot}`].map((name) => NodeUtils.need(this.root, name));
      new DropDown(opener, list, 'guild_tag', tags, GuildItemUtils.showGuildTag, (tag) => {
        placeTag(this.tagSelectMap, slot, tag);
        this.showTags();
      });
    }
  }

  private showTags(): void {
    for (const slot of SLOTS) {
      const tag = this.tagSelectMap.get(slot);
      const sticker = NodeUtils.need(this.root, `select_${slot}`);
      fill(sticker, { chosen: !!tag, non_select: !tag });
      if (tag) GuildItemUtils.showGuildTag(NodeUtils.need(sticker, 'tint'), tag);
    }
  }

  private initSelectLevelList(): void {
    const { root, look, words } = this;
    const [opener, list] = ['level_condition_box', 'select_level_list'].map((name) => NodeUtils.need(root, name));
    const draw = (cell: SceneNode, level: number): void => fill(cell, { text: level > 0 ? `${level}${words.from}` : words.free });
    const choose = (level: number): void => {
      this.selLimitLevel = level;
      this.showRule();
    };
    const need = (isNeedApproval: boolean): void => {
      look.isNeedApproval = isNeedApproval;
      this.showRule();
    };
    new DropDown(opener, list, 'condition_box', GuildConstant.GuildApplyLevelArr, draw, choose, () => need(false));
    fill(root, { select_box: () => need(true) });
  }

  private showRule(): void {
    const { root, look, words, selLimitLevel } = this;
    fill(root, { select_text: selLimitLevel > 0 ? `${selLimitLevel}${words.from}` : words.free });
    const choices = [
      ['select_box', 'check_text', look.isNeedApproval],
      ['level_condition_box', 'select_text', !look.isNeedApproval],
    ] as const;
    for (const [box, text, isChosen] of choices) {
      const node = NodeUtils.need(root, box);
      NodeUtils.need(node, text).color = isChosen ? CHOSEN : PLAIN;
      fill(node, { selected: isChosen });
    }
  }

  /** As the player left it; null when the notice cannot stay as it is, which he is told. */
  async read(): Promise<GuildLook | null> {
    const { look, tagSelectMap, selLimitLevel } = this;
    const notice = await passed(NodeUtils.need(this.root, 'edit_box', EditBox).text.trim(), '宣言');
    if (notice === null) return null;
    const tagArr = SLOTS.flatMap((slot) => tagSelectMap.get(slot) ?? []);
    return { ...look, notice, tagArr, joinNeedLevel: look.isNeedApproval ? 0 : selLimitLevel };
  }
}

/** The text as others may read it, or null for one with words that nobody should read. */
export async function passed(text: string, what: string): Promise<string | null> {
  const checked = text && (await checkText(text, E_TextScene.Social));
  if (checked === null) SuspendTip.add(`${what}包含敏感字符，请重新输入`);
  return checked;
}
