// The samples of all features, a line each.
import './api/samples';
import './wnds/activity/privilege/samples';
import './wnds/click_gold/samples';
import './wnds/big_star/samples';
import './wnds/com/samples';
import './wnds/com/samplesCells';
import './wnds/com/samplesGrowth';
import './wnds/com/samplesNotices';
import './wnds/com/samplesRewards';
import './wnds/com/samplesShortage';
import './wnds/editor/samples';
import './wnds/game_main/samples';
import './wnds/hero/samples';
import './wnds/kit/samples';
import './wnds/login/introSamples';
import './wnds/login/samples';
import './wnds/monopoly/samples';
import './wnds/plot/samples';
import './wnds/street/small_game/samples';
import './wnds/store/samples';
import './wnds/task/samples';
import './wnds/treasure_box/samples';
import './wnds/new_guide/samples';
import './wnds/utils/red_point/samples';
import './wnds/utils/samples';
import './wnds/vip/samples';

export { samples } from './samples';
