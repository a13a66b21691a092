import { commandHooks } from '../../data/CommandMsgHandle';
import { enterSteps } from '../../game/loginSteps';
import { Attention } from './Attention';
import { FightingCapacityEffect } from './FightingCapacityEffect';
import { WndVipLevelTip } from './WndVipLevelTip';

enterSteps.fill('Attention.initAttention', Attention.initAttention);
commandHooks.addAttention = Attention.addAttention;
enterSteps.fill('FightingCapacityEffect.init', FightingCapacityEffect.init);
enterSteps.fill('WndVipLevelTip.startCheck', WndVipLevelTip.startCheck);
