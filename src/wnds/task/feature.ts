/*
 * Loading this joins the task windows to the game. badges is imported only for the rules it
 * registers, and the calls below tie the main task page and three jump types to what they open.
 */
import './badges';
import { E_JumpType, E_WeChatShareType } from '../../shared/enums';
import { pageJump } from '../kit/pageJump';
import { shareForTask } from '../kit/tasks';
import { pages } from '../utils/pages';
import { WndMainTask } from './WndMainTask';
import { WndMixTask } from './WndMixTask';
import { WndWeeklyTask } from './WndWeeklyTask';

pages.mainTask.bring(WndMainTask);
pageJump(E_JumpType.DailyTask, () => WndMixTask.open());
pageJump(E_JumpType.WeeklyTask, () => WndWeeklyTask.open());
pageJump(E_JumpType.Share, () => shareForTask(E_WeChatShareType.PlayerAction));
