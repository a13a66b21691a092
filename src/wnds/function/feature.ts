/*
 * Registers the badge rule by import and gives two pages their windows.
 */
import './badges';
import { pages } from '../utils/pages';
import { WndFunctionPreview } from './WndFunctionPreview';
import { WndProfitMain } from './WndProfitMain';

pages.functionPreview.bring(WndFunctionPreview);
pages.profit.bring(WndProfitMain);
