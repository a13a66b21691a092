// Developers can look at the game without a server, and without the tutorial.
import { MyServer } from '../data/MyServer';
import { platform } from '../engine';
import { samplePlayer } from '../samples/player';
import { gameHooks } from './gameHooks';

export class MyQuickDebug {
  /** What the developer signed in as. */
  static account = '';

  /** True for an account that plays without a server. */
  static signIn(account: string): boolean {
    MyQuickDebug.account = account;
    MyServer.UnUseServer = account.startsWith('test');
    if (account.startsWith('dev_')) gameHooks.switchGuideOff();
    return MyServer.UnUseServer;
  }

  /** Such an account is a player who has come some way. */
  static initTestBusiness(): void {
    if (!MyServer.UnUseServer) return;
    MyServer.sdPlayer = samplePlayer(platform.now());
    MyServer.sdPlayer.playerInfo.nickname = MyQuickDebug.account;
  }
}
