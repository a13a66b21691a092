/*
 * Connects the common windows to login, server commands and logout, all as a side effect of being
 * imported.
 */
import { IAsync } from '../../api/event/IAsync';
import { commandHooks } from '../../data/CommandMsgHandle';
import { enterSteps } from '../../game/loginSteps';
import { E_AsyncEvent } from '../../shared/enums';
import { Attention } from './Attention';
import { FightingCapacityEffect } from './FightingCapacityEffect';
import { Passing } from './Passing';
import { WndVipLevelTip } from './WndVipLevelTip';

enterSteps.fill('Attention.initAttention', Attention.initAttention);
commandHooks.addAttention = Attention.addAttention;
enterSteps.fill('FightingCapacityEffect.init', FightingCapacityEffect.init);
// The bare function is handed over, without its class. startCheck therefore names WndVipLevelTip
// instead of relying on "this".
enterSteps.fill('WndVipLevelTip.startCheck', WndVipLevelTip.startCheck);
IAsync.on(E_AsyncEvent.Logout, Passing, Passing.clear);
IAsync.on(E_AsyncEvent.Logout, Attention, Attention.clear);
