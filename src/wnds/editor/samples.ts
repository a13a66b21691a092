import { sample } from '../../samples';
import { WndPFTest } from './WndPFTest';

sample('editor/path finding', () => WndPFTest.open());
