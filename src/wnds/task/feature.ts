import { E_GameFeature, E_JumpType, E_WeChatShareType } from '../../shared/enums';
import { pageJump } from '../kit/pageJump';
import { shareForTask } from '../kit/tasks';
import { WndTreasureBoxMain } from '../treasure_box/WndTreasureBoxMain';
import { pages } from '../utils/pages';
import { WndMainTask } from './WndMainTask';
import { WndMixTask } from './WndMixTask';
import { WndWeeklyTask } from './WndWeeklyTask';

pages.mainTask.bring(WndMainTask);
pageJump(E_JumpType.DailyTask, () => WndMixTask.open());
pageJump(E_JumpType.WeeklyTask, () => WndWeeklyTask.open());
pageJump(E_JumpType.Share, () => shareForTask(E_WeChatShareType.PlayerAction));
pageJump(E_JumpType.Chest, (chestId) => WndTreasureBoxMain.open(chestId, chestId > 0), E_GameFeature.TreasureChest);
