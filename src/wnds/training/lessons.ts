// Lessons about special trainings.
import { E_Guide_Short } from '../../shared/enums';
import { explain } from '../new_guide/stages';
import { pages } from '../utils/pages';

// The condition is passed as a function, so it can be asked later, when the window may be open.
explain(E_Guide_Short.SpecializedTraining, () => pages.specialTraining.isOnTop(), 201001, 201002);
