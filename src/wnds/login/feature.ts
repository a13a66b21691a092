import { gameHooks } from '../../game/gameHooks';
import { WndStoryboard } from './WndStoryboard';

gameHooks.openIntro = () => WndStoryboard.open();
