// A battle on the screen: one view for each actor, the effects of all families, the ground, and what announces itself across the screen.
import { AudioMgr } from '../../../api/audio/AudioMgr';
import { HashMap } from '../../../api/struct/HashMap';
import { ITimer } from '../../../api/timer/ITimer';
import { MyServer } from '../../../data/MyServer';
import type { BattleRecordParam } from '../../../data/struct';
import type { SBDActor } from '../../../data/struct_battle';
import { stopMotions } from '../../../engine';
import { E_ActorDeadType, E_BattleMode, E_BattleSkillSelType, E_BattleType, E_BattleZIndex, E_BDWorldEvent } from '../../../shared/enums';
import { BDRecord } from '../data/BDRecord';
import { BDWorld } from '../data/BDWorld';
import { BDAudioUtils } from '../data/utils/BDAudioUtils';
import { views } from '../show';
import { ActorShow } from './ActorShow';
import { ActorShowConfig } from './ActorShowConfig';
import { BattleLogicLayer, type Ground } from './BattleLogicLayer';
import { BattleMap } from './BattleMap';
import { BattleMapPvp_1, BattleMapPvp_2 } from './BattleMapPvp';
import { ShowActorUtils } from './ShowActorUtils';
import { openSelectSkillWnd } from './skillPicks';

const MAP = 'bd_battle_map';
const CIRCLE_FADE_S = 0.2;

export class BattleLayer extends BattleLogicLayer {
  constructor(battleMode: E_BattleMode, param: BattleRecordParam) {
    super(battleMode, param);
    const { world } = this;
    this.listenToActors();
    BDWorld.createAfterComplete(world);
    BDAudioUtils.init(world);
    for (const view of views) view(this);
    if (battleMode === E_BattleMode.Boss) this.listenToBattle(param);
    ITimer.callLater(this, this.initBgMap);
  }

  // ---- actors ----

  private listenToActors(): void {
    const { world } = this;
    /** Those who are shown in another figure. */
    const changed = new HashMap<number, SBDActor>();
    world.on(E_BDWorldEvent.ActorCreate, this, this.bind);
    world.on(E_BDWorldEvent.ActorDestroy, this, ({ uniqId }) => {
      this.actorShowMap.remove(uniqId)?.destroy();
      this.actorCircleMap.remove(uniqId)?.destroy();
      changed.remove(uniqId);
    });
    world.on(E_BDWorldEvent.ActorDeadTypeUpdate, this, this.fadeCircle);
    world.on(E_BDWorldEvent.ActorMagicallyChange, this, (actor) => {
      const isChanged = !!actor.living?.magicallyChange.size();
      if (isChanged === !!changed.get(actor.uniqId)) return;
      if (isChanged) changed.put(actor.uniqId, actor);
      else changed.remove(actor.uniqId);
      this.bind(actor);
    });
  }

  /** Also when an actor is to look otherwise than before. */
  private bind(actor: SBDActor): void {
    ActorShowConfig.loadConfig(actor);
    this.actorShowMap.put(actor.uniqId, new ActorShow(this, actor.showConfig, actor))?.destroy();
  }

  private fadeCircle(actor: SBDActor): void {
    const { uniqId, dead } = actor;
    const circle = this.actorCircleMap.get(uniqId);
    if (!circle?.isValid) return;
    if (dead.type === E_ActorDeadType.UnDead) {
      stopMotions(circle);
      circle.opacity = 255;
      actor.needShowCircle = true;
    } else if (dead.type === E_ActorDeadType.PlayDeadAni) {
      stopMotions(circle);
      const hide = (): void => {
        if (actor.isSame(uniqId)) actor.needShowCircle = false;
      };
      ShowActorUtils.animate(this, circle, [{ to: { opacity: 0 }, in: CIRCLE_FADE_S }, hide]);
    }
  }

  // ---- the battle ----

  private listenToBattle({ fms, unCareTalentSelectSkill }: BattleRecordParam): void {
    const { world } = this;
    BDRecord.init(world);
    if (fms.selectSkillWnd) world.on(E_BDWorldEvent.SelectSkill, this, () => openSelectSkillWnd(world, E_BattleSkillSelType.LevelUp, 1));
    // The views listen by now: what a saved battle repeats is seen, too.
    if (!unCareTalentSelectSkill) BDRecord.readBossBattleRecord(world);
  }

  /** The scene shows with its ground. A battle may take over that of the one before. */
  private initBgMap(): void {
    const layer = this.layers[E_BattleZIndex.Map];
    const taken = layer.child(MAP);
    if (taken) {
      this.battleMap = taken as Ground;
      return;
    }
    this.active = false;
    this.battleMap = createGround(this, () => {
      this.active = true;
    });
    this.battleMap.name = MAP;
    layer.addChild(this.battleMap);
  }

  override destroy(): boolean {
    if (this.destroyed) return false;
    AudioMgr.stopAllEffects();
    return super.destroy();
  }
}

function createGround(layer: BattleLogicLayer, loaded: () => void): Ground {
  const playType = layer.world.bossBattle?.param.playType;
  if (playType !== E_BattleType.Arena && playType !== E_BattleType.MonopolyBattle) return new BattleMap(layer.world, layer, loaded);
  return MyServer.sdPlayer.pvpMgr.rankLevel === 1 ? new BattleMapPvp_2(loaded) : new BattleMapPvp_1(loaded);
}
