// A second life for the player who has fallen. It costs an item, or in the larger variant a video instead.
import { blockFirstTaps } from '../../../api/nodes/utils/blockTaps';
import { ITimer } from '../../../api/timer/ITimer';
import { StringUtils } from '../../../api/utils/StringUtils';
import { MyServer } from '../../../data/MyServer';
import { BattleMgr, VipMgr } from '../../../data/struct';
import type { SBDWorld } from '../../../data/struct_battle';
import type { SceneNode } from '../../../engine';
import { SDKMain } from '../../../sdk/SDKMain';
import { SystemUtils } from '../../../sdk/SystemUtils';
import { E_BDWorldEvent, E_PlayAdType, E_ResBuyMethod, E_ResId, E_VipType } from '../../../shared/enums';
import { SDManagePrivilege } from '../../../shared/server_data/SDManagePrivilege';
import { WndPrivilegeActivity } from '../../activity/privilege/WndPrivilegeActivity';
import { fill } from '../../kit/fill';
import { follow } from '../../kit/follow';
import { ask } from '../../kit/requests';
import { BDRecord } from '../data/BDRecord';
import { forWhile } from '../data/utils/effects';
import { revivalsLeft } from './BattleUIUtils';
import { HeldWorld } from './HeldWorld';
import { HoldingWindow } from './HoldingWindow';

const COUNT_S = 20;
const IMMUNE_MS = 3000;
const IMMUNE_KEY = 'player_ad_or_use_res_reborn';

/**
 * Every decision ends in choose(). Going without leads there directly; paying goes from pay()
 * through reborn(), which restores the HP first. The subclasses name the layout, and the larger
 * one adds the video and the limit on revivals to what is shown.
 */
abstract class WndBattleRebornBase extends HoldingWindow {
  protected abstract readonly layout: string;
  /**
   * Owed to the opener from init() until choose(), which empties it so that it runs at most once.
   */
  private answer: (() => unknown) | null = null;

  /** `answer` comes when the player has chosen: by then his character has HP again, or he goes without. */
  override init(world: SBDWorld, answer: () => unknown): void {
    this.held = new HeldWorld(world, 'battle_reborn_wnd');
    this.answer = answer;
    // From before a boss the battle could be taken up again, as if nothing had happened.
    if (!world.bossBattle?.bossExist) BDRecord.clearBossBattleRecord(world);
    this.loadUIPrefab(this.layout);
  }

  override initPrefabUI(_node: SceneNode): void {
    // The layout can arrive when the held world is no longer the same one. Then there is nobody to
    // revive and no answer is due, so the window just closes.
    if (!this.held.isSame) {
      this.close();
      return;
    }
    // The finger was still fighting.
    blockFirstTaps(this);
    const label = this.need('timeout_word');
    const start = ITimer.getFrameTime();
    // For display only: the player may take his time.
    const count = (): void => fill(label, { '': `${Math.max(0, Math.floor(COUNT_S - (ITimer.getFrameTime() - start) / 1000))}` });
    // With 7.4 s gone, 12.6 is left and 12 is shown; after 20 s it stays at 0. Nothing else hangs
    // on the count, so reaching 0 chooses nothing.
    ITimer.frameLoop(1, label, count);
    count();
    const items = MyServer.sdPlayer.getRes(E_ResId.BattleReborn);
    fill(this, {
      btn_back: () => this.choose(),
      btn_use_res: () => this.pay(E_ResBuyMethod.OtherRes),
      'res_left/res_num_word': `x${StringUtils.getBigNumberShow(items)}`,
    });
    this.need('btn_use_res').gray = items < 1;
  }

  override loadPrefabFail(): void {
    // Without a layout there are no buttons to tap. This counts as going without, or the opener
    // would never get its answer.
    this.choose();
  }

  protected async pay(buyMethod: E_ResBuyMethod): Promise<void> {
    // Without a server the request is skipped and the revival goes straight on. When a request
    // brings nothing back, the window stays open and the player can choose again.
    if (!MyServer.UnUseServer && !(await ask('battle/Resurrection', { buyMethod }))) return;
    // Without a server even a revival by video is counted under resRebornCount, and no ad is
    // reported.
    const isByVideo = buyMethod === E_ResBuyMethod.AD && !MyServer.UnUseServer;
    if (isByVideo) SDKMain.buryingAd(E_PlayAdType.BattleReborn, 'AD_revive', '', '点击完成复活');
    this.reborn(isByVideo);
  }

  private reborn(isByVideo: boolean): void {
    const { world, isSame } = this.held;
    // The request took time, so window and world are checked again. If either is gone, nobody gets
    // HP and no revival is counted, but choose() still runs.
    const player = isSame && !this.destroyed ? world.ctrlPlayer : null;
    if (player && world.bossBattle) {
      world.bossBattle[isByVideo ? 'adRebornCount' : 'resRebornCount']++;
      // The protection is asked for before the HP returns, and the HP is full before the two
      // events go out, so that listeners already find a living player.
      protect(player);
      player.living.hp = player.living.maxHpV;
      world.dispatch(E_BDWorldEvent.PlayerAddHP, player.living.hp, 0);
      world.dispatch(E_BDWorldEvent.BattlePlayerReborn);
    }
    this.choose();
  }

  /** Whoever opened this sees by the HP what the choice was. */
  protected choose(): void {
    const { answer } = this;
    // Emptied before the call: if the answer leads back here, or a button is tapped again, it does
    // not run a second time.
    this.answer = null;
    if (this.held.isSame) answer?.();
    this.close();
  }
}

function protect(player: NonNullable<SBDWorld['ctrlPlayer']>): void {
  // Both immunities carry the same game time and the same key. Removing by that key leaves
  // immunities put on under other keys alone.
  const since = player.world.gameTime;
  const on = (): void => {
    player.putImmuneMagicDamage(IMMUNE_KEY, since);
    player.putImmunePhysicalDamage(IMMUNE_KEY, since);
  };
  const off = (): void => {
    player.removeImmuneMagicDamage(IMMUNE_KEY);
    player.removeImmunePhysicalDamage(IMMUNE_KEY);
  };
  forWhile(player, IMMUNE_MS, on, off);
}

export class WndBattleRebornOnlyRes extends WndBattleRebornBase {
  protected readonly layout = 'ui/battle/battle_reborn_only_res';
}

export class WndBattleReborn extends WndBattleRebornBase {
  protected readonly layout = 'ui/battle/battle_reborn';
  /** A video that was watched stays good when its request fails. */
  private hasWatched = false;

  private payByVideo(): void {
    const pay = (): void => {
      this.hasWatched = true;
      this.pay(E_ResBuyMethod.AD);
    };
    // The first tap plays the video, and pay() runs as its callback. Once hasWatched is set, a
    // further tap goes straight to the request. The flag lasts as long as this window.
    if (this.hasWatched) pay();
    else SystemUtils.playAd(E_PlayAdType.BattleReborn, pay);
  }

  override initPrefabUI(node: SceneNode): void {
    super.initPrefabUI(node);
    const toPrivileges = (): unknown => WndPrivilegeActivity.open();
    fill(node, {
      btn_to_active: toPrivileges,
      btn_buy_card: toPrivileges,
      btn_give_up: () => this.choose(),
      btn_ad: () => this.payByVideo(),
      ad_left_time: false,
    });
    // With 2 revivals left, the video, the item and its count are shown; with 0 they give way to
    // giving up and buying a card. Apart from that, a valid lifetime card swaps the button to the
    // privileges for a flag.
    const show = (): void => {
      const hasCard = SDManagePrivilege.vipIsValid(MyServer.sdPlayer, E_VipType.LifetimeVip);
      const left = revivalsLeft();
      const mayReturn = left > 0;
      fill(node, { active_flag: hasCard, btn_to_active: !hasCard, reborn_count_word: `${left}` });
      fill(node, { btn_ad: mayReturn, btn_use_res: mayReturn, res_left: mayReturn, btn_give_up: !mayReturn, btn_buy_card: !mayReturn });
    };
    // A card can be bought while this window is open, so the buttons are tied to the VIP and
    // battle events and not just set once.
    follow(node, show, VipMgr.TOTAL_EVENT_ID, BattleMgr.TOTAL_EVENT_ID);
  }
}
