/*
 * Gives `sample` a set of named callbacks that show toasts, confirm dialogs, the network indicator
 * and notices with fixed texts. The confirm dialogs go through one helper that varies the texts
 * and the kind and passes null as the third argument. The notice bar takes more steps, because it
 * first opens a bare window and sizes it to the top layer before it puts two notices on it.
 */
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { Wnd } from '../../api/nodes/wnd/Wnd';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { WndNetLoading } from '../../api/nodes/wnd/WndNetLoading';
import { assign } from '../../api/utils/assign';
import { sample } from '../../samples';
import { E_ConfirmWndType } from '../../shared/enums';
import { Attention } from './Attention';
import { WndConfirmDialog } from './WndConfirmDialog';

sample('com/toasts', () => {
  SuspendTip.add('背包已满', 60_000);
  SuspendTip.add('升级成功，获得<color=#ffd35a>钻石</color> × 20', 60_000);
});

const { ConfirmCancel, Notify, PurchasePassLevel, ReLoginGame, PackageUpdate, UsingBelongPiece } = E_ConfirmWndType;
const ask = (name: string, title: string, message: string, kind: E_ConfirmWndType): void =>
  sample(`com/confirm ${name}`, () => WndConfirmDialog.open(title, message, null, kind));
ask('question', '退出战斗', '现在退出将<color=#d8392b>不会获得奖励</color>，\n确定要退出吗？', ConfirmCancel);
ask('notice', '提示', '感谢您的反馈，我们会尽快处理！', Notify);
ask('pass level', '购买等级', '花费<color=#e9653c>300钻石</color>购买2级通行证？', PurchasePassLevel);
ask('offline', '网络异常', '与服务器的连接已断开，请重新连接。', ReLoginGame);
ask('update', '发现新版本', '当前版本过低，请下载最新安装包后继续游戏。', PackageUpdate);
ask('reminder', '使用专属碎片', '通用碎片不足，是否使用<color=#e9653c>专属碎片</color>继续升星？', UsingBelongPiece);

sample('com/network indicator', () => WndNetLoading.addShow('sample'));

sample('com/notice bar', () => {
  const screen = Wnd.open();
  const { width, height } = WndMgr.topLayer;
  assign(screen, { width, height, wndAutoMask: false });
  const background = 'images/uis/main/bg_attention';
  // Both notices share one screen and one background; the second leaves out the icon, so the bar
  // is shown with and without it.
  Attention.init(screen, '天气转晴，街上的客人多了起来。', background, 'images/common/icon/star');
  Attention.init(screen, '恭喜<color=#ffd450>云中客</color>招募到<color=#fc7e4c>五星格斗家</color>！', background);
});
