import type { TableData } from '../../tools/tables/rows';
import hero from './hero';

/** All configuration data, a module a theme. */
const data: TableData[] = [...hero];
export default data;
