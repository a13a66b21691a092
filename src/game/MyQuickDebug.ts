// Developers can look at the game without a server: with an account that begins with "test".
import { MyServer } from '../data/MyServer';
import { platform } from '../engine';
import { samplePlayer } from '../samplePlayer';

export class MyQuickDebug {
  /** What the developer signed in as. */
  static account = '';

  /** A player who has come some way. */
  static initTestBusiness(): void {
    // Released programs don't carry him.
    if (!DEVELOPMENT) return;
    MyServer.sdPlayer = samplePlayer(platform.now());
    MyServer.sdPlayer.playerInfo.nickname = MyQuickDebug.account;
  }
}
