import { commandHooks } from '../../data/CommandMsgHandle';
import { enterSteps } from '../../game/loginSteps';
import { Attention } from './Attention';

enterSteps.fill('Attention.initAttention', Attention.initAttention);
commandHooks.addAttention = Attention.addAttention;
