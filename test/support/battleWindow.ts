import { vi } from 'vitest';
import { MyServer } from '../../src/data/MyServer';
import { BattleRecordParam } from '../../src/data/struct';
import type { SBDWorld } from '../../src/data/struct_battle';
import { platform } from '../../src/engine';
import type { Driver } from '../../src/engine/testing';
import { samplePlayer } from '../../src/samples/player';
import { E_BattleType } from '../../src/shared/enums';
import '../../src/wnds/battle/feature';
import { WndBattle } from '../../src/wnds/battle/ui/WndBattle';

/** A battle of the campaign that can be seen and is about to begin. */
export async function openBattle(
  t: Driver,
  seed = 1,
  place: Partial<BattleRecordParam> = {},
  owner = samplePlayer(platform.now()),
): Promise<{ wnd: WndBattle; world: SBDWorld }> {
  MyServer.sdPlayer = owner;
  const param = Object.assign(BattleRecordParam.create(), { playType: E_BattleType.Chapter, chapterId: 1, bossLevel: 5 }, place);
  const wnd = WndBattle.open(param);
  const { world } = wnd.battleLayer;
  world.dice.roll(seed);
  const done = { skipDialogDone: true, showChapterBuffDone: true, firstPayHeroSelectDone: true, talentSkillSelectDone: true };
  Object.assign(world.bossBattle ?? {}, done);
  await t.until(() => wnd.prefabUINode && wnd.battleLayer.activeInHierarchy);
  return { wnd, world };
}

/** Notes the effects that show from now on. What comes back tells which of the arts has not been among them. */
export function watchEffects({ battleLayer }: WndBattle): (arts: readonly string[]) => string[] {
  const urls = new Set<string>();
  const add = battleLayer.addNotActorShow.bind(battleLayer);
  vi.spyOn(battleLayer, 'addNotActorShow').mockImplementation((show) => {
    urls.add(show.showConfig.url);
    add(show);
  });
  return (arts) => arts.filter((art) => ![...urls].some((url) => url.includes(art)));
}
