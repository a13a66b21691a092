// The sounds of a battle: each once a frame and the last five only, and none while its window is hidden.
import { AudioMgr } from '../../../../api/audio/AudioMgr';
import { battleSounds, type EffectName } from '../../../../api/audio/sounds';
import { WndMgr } from '../../../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../../../api/timer/ITimer';
import { ArrayUtils } from '../../../../api/utils/ArrayUtils';
import type { SBDWorld } from '../../../../data/struct_battle';
import { E_BattleConfig, E_BattleMode } from '../../../../shared/enums';
import { autoBattleWindow, battleWindows, type WndClass } from '../slots';

const MOST_SOUNDS = 5;

interface Sounds {
  _bCanPlayInBattle: boolean;
  arePrepared: boolean;
  /** Those of this frame, in the order in which they were asked for. */
  readonly playList: EffectName[];
}
const ofWorld = new WeakMap<SBDWorld, Sounds>();

export class BDAudioUtils {
  static CAN_PLAY_EFFECT = true;

  static init(_world: SBDWorld): void {
    BDAudioUtils.CAN_PLAY_EFFECT = true;
  }

  /** Begins a frame, before the world's update. */
  static reset(world: SBDWorld): void {
    const sounds = ofWorld.get(world) ?? { _bCanPlayInBattle: false, arePrepared: false, playList: [] };
    ofWorld.set(world, sounds);
    ArrayUtils.clear(sounds.playList);
    sounds._bCanPlayInBattle = BDAudioUtils.CAN_PLAY_EFFECT && BDAudioUtils.canPlayInBattle(world);
    if (!sounds._bCanPlayInBattle || sounds.arePrepared) return;
    sounds.arePrepared = true;
    AudioMgr.prepareEffects(battleSounds);
  }

  /** Whether the window that shows the battle is open and not hidden. */
  static canPlayInBattle(world: SBDWorld | null): boolean {
    if (!world) return false;
    const classes: Readonly<Record<string, WndClass | null>> =
      world.battleMode === E_BattleMode.AutoFind ? autoBattleWindow : battleWindows;
    for (const name in classes) {
      const wndClass = classes[name];
      const wnd = wndClass && WndMgr.getWindowsByClass(wndClass);
      if (wnd) return wnd.activeInHierarchy;
    }
    return false;
  }

  static playInBattle(world: SBDWorld, name: EffectName): void {
    const sounds = ofWorld.get(world);
    if (!sounds?._bCanPlayInBattle || sounds.playList.includes(name)) return;
    sounds.playList.push(name);
    if (sounds.playList.length === 1) ITimer.callLater(sounds, playEffectList);
  }
}

function playEffectList(this: Sounds): void {
  if (E_BattleConfig.DebugBattleBug) return;
  for (const name of this.playList.slice(-MOST_SOUNDS)) {
    // Blows that wait for their sound would all be heard at once when it comes.
    if (AudioMgr.getAudio(AudioMgr.getFullUrl(`effect/${name}`))) AudioMgr.playEffect(name);
    else AudioMgr.prepareEffects([name]);
  }
}
