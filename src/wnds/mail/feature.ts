/*
 * Loads the badge rules and supplies the page for mails.
 */
import './badges';
import { pages } from '../utils/pages';
import { WndMailMain } from './WndMailMain';

pages.mail.bring(WndMailMain);
