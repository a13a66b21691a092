/*
 * Importing it connects the WeChat windows to the game: pages receive their windows, and the home
 * checks, the login steps and the subscription offer receive their functions. The badge rules are
 * added by the import of `badges` alone.
 */
import './badges';
import { enterSteps } from '../../game/loginSteps';
import { homeChecks } from '../kit/homeChecks';
import { pages } from '../utils/pages';
import { platformOffers } from '../utils/platformOffers';
import { SDWechatSubscribe } from './SDWechatSubscribe';
import { WndCollect } from './WndCollect';
import { WndFriendInvitingGift } from './WndFriendInvitingGift';
import { WndGameZone } from './WndGameZone';
import { WndGroupShare } from './WndGroupShare';
import { WndSubscribe } from './WndSubscribe';

pages.collect.bring(WndCollect);
pages.gameZone.bring(WndGameZone);
pages.groupShare.bring(WndGroupShare);
pages.inviteFriends.bring(WndFriendInvitingGift);
pages.subscribe.bring(WndSubscribe);

homeChecks.fill('WndGameZone.startCheck', WndGameZone.startCheck);
homeChecks.fill('WndGroupShare.checkToOpen', WndGroupShare.checkToOpen);
enterSteps.fill('SDWechatSubscribe.reqWxStatus', SDWechatSubscribe.reqWxStatus);
// Handed over without its class, which works because the method names `SDWechatSubscribe` and does
// not use `this`.
platformOffers.subscription = SDWechatSubscribe.checkToReq;
