// The samples of all features, a line each.
import './wnds/com/samples';

export { samples } from './samples';
