// Story plots: which ones a player has met, and how far each has come.
import { HashMap } from '../../api/struct/HashMap';
import type { E_PlotState } from '../../shared/enums';

export class PlotActivateUtils {
  static readonly plotStateMap = new HashMap<number, E_PlotState>();
}
