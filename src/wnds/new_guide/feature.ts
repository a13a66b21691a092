import { Page } from '../utils/Page';
import { GuideMain } from './GuideMain';

Page.isWndInTop = GuideMain.isWndInTop;
