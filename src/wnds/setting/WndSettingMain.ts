// The player's own panel: who he is to others, the switches of the device, and what belongs to his account.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { ResCleaner } from '../../api/nodes/utils/ResCleaner';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { assign } from '../../api/utils/assign';
import { StringUtils } from '../../api/utils/StringUtils';
import { MyServer } from '../../data/MyServer';
import { E_PlayerInfo, PlayerInfo } from '../../data/struct';
import { TextLabel } from '../../engine';
import { gameHooks } from '../../game/gameHooks';
import { tellSDK } from '../../sdk/events';
import { E_GameFeature, E_RedPointType, E_SDKEvent } from '../../shared/enums';
import { SDPlayer } from '../../shared/server_data/SDPlayer';
import { WndConfirmDialog } from '../com/WndConfirmDialog';
import { copyText } from '../kit/copyText';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { WndPlayerLevelInfo } from '../player/WndPlayerLevelInfo';
import { askForService } from '../utils/customerService';
import { isUnlocked } from '../utils/FeatureUnLockUtils';
import { GameItemUtils } from '../utils/GameItemUtils';
import { GameParamUtils } from '../utils/GameParamUtils';
import { pages } from '../utils/pages';
import { RedPointUtils } from '../utils/RedPointUtils';
import { showTitle } from './looks';
import { apply, isOn, loadSwitches, switches, turn } from './switches';
import { WndChangeHead } from './WndChangeHead';
import { WndChangeName } from './WndChangeName';
import { WndGiftCode } from './WndGiftCode';

/**
 * Both documents are opened by the same SDK event; this number tells it which one.
 */
const USER_AGREEMENT = 1;
const PRIVACY_POLICY = 2;

export class WndSettingMain extends PrefabUIWnd {
  /**
   * Reachable from the class itself, so the stored switches can be put in force while no window is
   * open.
   */
  static readonly loadConfig = loadSwitches;

  override init(): void {
    this.loadUIPrefab('ui/setting/setting_main');
  }

  override initPrefabUI(): void {
    NodeUtils.touchNodesOutside([this.need('main_box')], this);
    fill(this, { version: `版本：${GameParamUtils.HotUpdateVersion}` });
    this.initPlayerInfo();
    this.initToggleBox();
    this.initFunctionBox();
    this.initExtraList();
  }

  private initPlayerInfo(): void {
    const player = MyServer.sdPlayer;
    const { playerInfo, playerId } = player;
    const { NICKNAME, HEAD_ICON, AVATAR_FRAME, TITLE } = E_PlayerInfo;
    const head = this.need('head');
    // Holds what may change while the window is open, in WndChangeHead or WndChangeName. It is run
    // again whenever one of the fields watched below changes.
    const draw = (): void => {
      GameItemUtils.showPlayerHead(head, playerInfo.headIcon, SDPlayer.getUseAvatarFrame(player), true, SDPlayer.getPlayerLevel(player));
      // In the auditing version the "||" stops at true, so a tap on the picture opens nothing.
      fill(head, { '': () => GameParamUtils.isAuditingVersion || WndChangeHead.open() });
      showTitle(this.need('player_title'), SDPlayer.getUseTitle(player));
      fill(this, { name: playerInfo.nickname });
    };
    // Each player field that draw() shows has to be in this list, or a change of it would not
    // appear until something else is redrawn. The title and the frame are therefore watched along
    // with name and picture.
    follow(this.need('player_info'), draw, [PlayerInfo, NICKNAME, HEAD_ICON, AVATAR_FRAME, TITLE]);
    const { NewPlayerTitle, NewPlayerAvatarFrame, NewPlayerAvatar } = E_RedPointType;
    // One badge on the picture stands for all three kinds, since all three are seen in the window
    // that it opens.
    RedPointUtils.setRedPoint(head, [[NewPlayerTitle], [NewPlayerAvatarFrame], [NewPlayerAvatar]]);
    // Filled once: these values are not followed, so the power stays as it was when the window was
    // built. Math.floor drops its fraction before it is shortened.
    fill(this, {
      fp: StringUtils.getBigNumberShow(Math.floor(playerInfo.power)),
      uid: playerId,
      server: playerInfo.serverName,
      btn_change_name: () => WndChangeName.open(),
      btn_copy: () => copyText(this, this.need('uid', TextLabel).text),
      btn_more: () => WndPlayerLevelInfo.open(),
    });
  }

  private initToggleBox(): void {
    for (const one of switches) {
      const row = this.need(`toggle_box/${one.name}`);
      // Each switch has two nodes, one for on and one for off, and exactly one of them gets true.
      // The names are made from the switch's name, so the prefab must have nodes such as
      // music_toggle_on and music_toggle_off.
      const draw = (): void => fill(row, { [`${one.name}_toggle_on`]: isOn(one), [`${one.name}_toggle_off`]: !isOn(one) });
      // loadSwitches() only notes the reason for silence; apply() also calls silence or resume, so
      // that what is playing now agrees with what is stored.
      apply(one);
      draw();
      // turn() must come first, because draw() reads the state back from storage. With "1" stored,
      // turn() writes "0", isOn() gives false, and the off node is shown.
      const flip = (): void => {
        turn(one, !isOn(one));
        draw();
      };
      this.click(`toggle_box/${one.name}`, flip, 'none');
    }
  }

  private initFunctionBox(): void {
    const { isWeChatPlatform, isHideService } = GameParamUtils;
    // The game circle needs both the WeChat platform and this unlocked feature; subscribing needs
    // the platform alone.
    const isZoneOpen = isUnlocked(E_GameFeature.WeChatGameZone);
    const subscribe = (): void => {
      pages.subscribe.open();
      this.close();
    };
    // In a pair the condition comes first and the action second. The two plain functions have no
    // condition and are offered on every platform.
    fill(this, {
      change_server: () => this.changeServer(),
      gift_code: () => WndGiftCode.open(),
      game_circle: [isWeChatPlatform && isZoneOpen, () => pages.gameZone.open()],
      subscribe: [isWeChatPlatform, subscribe],
      customer_service: [!isHideService, askForService],
    });
  }

  private initExtraList(): void {
    // The two agreements can be hidden independently of each other, while clearing the memory is
    // offered on WeChat only.
    const { isWeChatPlatform, isHideGameUserAgreementBtn, isHideGamePrivacyAgreementBtn } = GameParamUtils;
    fill(this, {
      user_prot: [!isHideGameUserAgreementBtn, () => tellSDK(E_SDKEvent.SDK_ShowPrivacy, USER_AGREEMENT)],
      privacy: [!isHideGamePrivacyAgreementBtn, () => tellSDK(E_SDKEvent.SDK_ShowPrivacy, PRIVACY_POLICY)],
      clear_data: [isWeChatPlatform, clearMemory],
    });
  }

  private changeServer(): void {
    // Read before gameHooks.changeServer() runs and put back right after it, so both values
    // survive whatever the hook does to MyServer. Reading them after the hook would defeat that.
    const { serverId, token } = MyServer;
    WndConfirmDialog.open('切换服务器', '即将切换至新服务器', (yes) => {
      // Refusing leaves the player where he is: neither the hook nor the assignment runs.
      if (!yes) return;
      gameHooks.changeServer();
      // The login screen is not built yet: it begins with these.
      assign(MyServer, { serverId, token });
    });
  }
}

/** What is stored stays: unfinished battles and the marks of what was seen are among it. */
function clearMemory(): void {
  ResCleaner.clean();
  SuspendTip.add('缓存清理成功');
}
