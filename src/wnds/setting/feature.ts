/*
 * Hands the settings window to the shared pages; importing badges registers its rules.
 */
import './badges';
import { pages } from '../utils/pages';
import { WndSettingMain } from './WndSettingMain';

pages.settings.bring(WndSettingMain);
