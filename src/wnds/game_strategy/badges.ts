// Badges of the game's guide.
import { E_RedPointType as K } from '../../shared/enums';
import { addRedPointRules } from '../utils/red_point/rules';
import { seenMarks } from '../utils/seenMarks';

addRedPointRules({
  [K.StrategyShow]: () => !seenMarks.strategy.text,
});
