// The samples of all features, a line each.
import './api/samples';
import './wnds/com/samples';
import './wnds/editor/samples';
import './wnds/utils/samples';

export { samples } from './samples';
