// All features, a line each. What a feature brings without being asked stands in its `feature.ts`.
import './game/feature';
import './sdk/feature';
import './wnds/battle/feature';
import './wnds/big_star/feature';
import './wnds/business/feature';
import './wnds/com/feature';
import './wnds/game_main/feature';
import './wnds/hero/feature';
import './wnds/login/feature';
import './wnds/monopoly/feature';
import './wnds/new_guide/feature';
import './wnds/setting/feature';
import './wnds/street/small_game/feature';
import './wnds/store/feature';
import './wnds/task/feature';
import './wnds/utils/feature';
import './wnds/utils/red_point/feature';
