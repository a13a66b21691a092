// Members help each other to pieces of heroes: four stamps fulfil a wish.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { ITimer } from '../../api/timer/ITimer';
import { CDHeroBase } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { E_GuildMgr, GuildMgr } from '../../data/struct/guild';
import type { SceneNode } from '../../engine';
import { E_GamePlayInfo, E_ResId, E_RewardType } from '../../shared/enums';
import { GuildConstant } from '../../shared/server_data/SDConstant';
import { WndComPlayInfo } from '../com/WndComPlayInfo';
import { fill } from '../kit/fill';
import { onNewValue } from '../kit/follow';
import { showPerson } from '../kit/person';
import { claim, lookUpQuietly } from '../kit/requests';
import { countRes } from '../kit/resCounter';
import { rows } from '../kit/rows';
import { GameItemUtils } from '../utils/GameItemUtils';
import { oneAtATime } from '../utils/oneAtATime';
import { GuildBase, type GuildHelpInfo, LOOK_AGAIN_MS } from './GuildBase';
import { GuildWnd } from './GuildWnd';
import { WndGuildPublishWish } from './WndGuildPublishWish';

const isMine = ({ playerId }: GuildHelpInfo): boolean => playerId === MyServer.sdPlayer.playerId;
const isDone = ({ helperList }: GuildHelpInfo): boolean => helperList.length >= GuildConstant.MaxHelperCount;
const isHelped = ({ helperList }: GuildHelpInfo): boolean => helperList.includes(MyServer.sdPlayer.playerId);
/**
 * Counts the wishes already published against the limit; the button's click and its grey look both
 * ask here.
 */
const canPublish = (): boolean => MyServer.sdPlayer.guildMgr.pushHelpCount < GuildConstant.MaxPushHelpCount;

/** Wishes that the player can still help come first. */
const wishes = (): GuildHelpInfo[] =>
  GuildBase.curHelpInfoList
    .filter((wish) => !isMine(wish))
    .sort((a, b) => Number(isDone(a) || isHelped(a)) - Number(isDone(b) || isHelped(b)) || b.helperList.length - a.helperList.length);

/**
 * Shared by the cells of the list and the player's own wish, whose nodes therefore need the same
 * names.
 */
function showWish(cell: SceneNode, { heroId, helperList }: GuildHelpInfo): void {
  const hero = NodeUtils.need(cell, 'hero');
  GameItemUtils.setRewardItemDef(hero);
  GameItemUtils.showAllForRewardType(hero, heroId, null, E_RewardType.Hero);
  fill(cell, { hero_name: CDHeroBase.getData(heroId)?.name });
  // Two helpers show stamps 1 and 2 and hide the rest.
  for (let i = 1; i <= GuildConstant.MaxHelperCount; i++) fill(cell, { [`stamp_${i}?`]: i <= helperList.length });
}

/**
 * The list shows the wishes of others, the box the player's own; both are drawn from
 * GuildBase.curHelpInfoList. renew fetches that list and redraws both. It runs on a timer, after
 * each attempt to help, and when the player's own publishing data change.
 */
export class WndGuildCooperation extends GuildWnd {
  override fullScreen = true;

  override init(): void {
    this.loadUIPrefab('ui/guild/guild_cooperation');
  }

  override initPrefabUI(): void {
    countRes(this.need('stamp_num'), E_ResId.GuildHelpStamp);
    countRes(this.need('coin_num'), E_ResId.GuildCoin);
    fill(this, {
      btn_back: () => this.close(),
      btn_more: () => WndComPlayInfo.open(E_GamePlayInfo.GuildCooperation),
      btn_publish: () => (canPublish() ? WndGuildPublishWish.open() : SuspendTip.add('今日发布心愿次数已用完')),
    });
    // A failed request leaves the old list on screen, and a window closed meanwhile is not
    // touched. cells is declared further down, so nothing may call renew before that line has run.
    const renew = oneAtATime(async () => {
      if (!(await GuildBase.reqToGetGuildHelpInfo(lookUpQuietly)) || this.destroyed) return;
      cells.show(wishes());
      this.showOwn();
    });
    const draw = (cell: SceneNode, wish: GuildHelpInfo): void => {
      showPerson(cell, wish.playerInfo);
      showWish(cell, wish);
      // A successful help is entered in the local list first, so the stamp shows at once; renew
      // then brings the server's state.
      const help = async (): Promise<void> => {
        const { playerId } = wish;
        // The wish is found again by its player after the wait, since the object drawn in this
        // cell may no longer be in the list.
        const isTaken = await claim('guild/HelpMember', { playerId });
        // The list may be another one by now, and its next answer takes a while.
        if (isTaken) GuildBase.curHelpInfoList.find((one) => one.playerId === playerId)?.helperList.push(MyServer.sdPlayer.playerId);
        // Leaving the window during the request skips the drawing, but the local list has been
        // updated all the same.
        if (!this.destroyed) cells.show(wishes());
        // After a refusal somebody else was faster, or he has left.
        await renew();
      };
      // The button and the "helped" note are opposites: a wish that is full or already helped
      // shows the note.
      fill(cell, { btn_help: [!isDone(wish) && !isHelped(wish), help], helped: isDone(wish) || isHelped(wish) });
      // The same node is filled a second time, now with its words. The player's own help is named
      // even when the wish is full as well.
      fill(cell, { helped: isHelped(wish) ? '已帮助' : '已集齐' });
    };
    const cells = rows(this, 'scroll_view_root', 'wish_item', wishes, draw, { panel: 'list_bg', cellDy: 12, paddingTop: 8 });
    this.showOwn();
    // Time and count are joined into one string, so a change of either counts as a new value and
    // fetches the list again.
    const wished = (): string => `${MyServer.sdPlayer.guildMgr.pushHelpTime} ${MyServer.sdPlayer.guildMgr.pushHelpCount}`;
    onNewValue(this.need('own_box'), wished, renew, [GuildMgr, E_GuildMgr.PUSH_HELP_TIME, E_GuildMgr.PUSH_HELP_COUNT]);
    // The other members wish and help meanwhile, and nobody tells.
    ITimer.loop(LOOK_AGAIN_MS, this.need('own_box'), renew);
  }

  /**
   * "nobody" looks at other members' wishes alone, so it can show beside the player's own wish.
   * The publish button gives way to that wish while there is one.
   */
  private showOwn(): void {
    const { pushHelpCount } = MyServer.sdPlayer.guildMgr;
    const own = GuildBase.curHelpInfoList.find(isMine);
    fill(this, {
      nobody: !wishes().length,
      own_wish: !!own,
      no_wish: !own,
      btn_publish: !own,
      publish_text: `点击发布心愿(${pushHelpCount}/${GuildConstant.MaxPushHelpCount})`,
    });
    // Grey marks that the day's wishes are used up; the click handler checks this too and explains
    // it with a tip.
    this.need('btn_publish').gray = !canPublish();
    if (!own) return;
    const box = this.need('own_wish');
    showWish(box, own);
    // Exactly one of the two shows: the reward button once enough members have helped, the
    // collecting note before.
    fill(box, { btn_receive: [isDone(own), () => claim('guild/ReceiveHelpReward', {})], collecting: !isDone(own) });
  }
}
