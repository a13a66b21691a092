/*
 * Puts rows of the monster, hero and summoned tables, and then bullet types, one after another on
 * reused actors and measures how large each would be drawn. Sizes out of bounds are gathered by
 * name in one record and checked at the very end, so a single run lists them together. The actor
 * turns from monster to hero to summoned in place, which is why the blocks depend on their order.
 */
import { expect, test } from 'vitest';
import { CDHeroBase, CDMonster, CDSummoned } from '../../../../src/data/excel';
import { type SBDActor, SBDHero, SBDSummoned } from '../../../../src/data/struct_battle';
import { FolderFiles } from '../../../../src/engine/assets/FolderFiles';
import { E_ActorMainType, E_BulletType } from '../../../../src/shared/enums';
import { ActorShowConfig } from '../../../../src/wnds/battle/data/ActorShowConfig';
import { BDBullet } from '../../../../src/wnds/battle/data/actors/BDBullet';
import { addMonster, startBattle } from '../../../support/battle';
import { loadTables } from '../../../support/tables';

loadTables();
new FolderFiles().open();

test('everybody in the tables is as large as his art, and dies as long as that shows', () => {
  const world = startBattle();
  const actor = addMonster(world);
  const found: Record<string, unknown> = {};
  const look = (name: string, one: SBDActor): void => {
    // The same actor is measured for row after row, so its url is reset before each measurement.
    one.showConfig.url = '';
    const size = ActorShowConfig.measure(one);
    // The width has only a lower bound: 500 x 399 passes, while 30 x 400 is noted.
    if (!size || !(size[0] > 20 && size[1] > 20 && size[1] < 400)) found[name] = size;
  };
  for (const config of CDMonster.dataMap.getValues()) {
    actor.monster.config = config;
    look(config.name, actor);
    expect(ActorShowConfig.getDeathMs(actor)).toBeGreaterThan(300);
  }
  // The same object under another type; the part of the old kind is set to null before the next
  // kind is filled in.
  const figure = actor as SBDActor;
  figure.monster = null;
  figure.actorMainType = E_ActorMainType.Hero;
  figure.hero = SBDHero.create();
  for (const config of CDHeroBase.dataMap.getValues()) {
    figure.hero.config = config;
    look(config.name, figure);
    expect(ActorShowConfig.getActionMs(figure.showConfig, 'Attack1')).toBe(360);
  }
  figure.hero = null;
  figure.actorMainType = E_ActorMainType.Summoned;
  figure.summoned = SBDSummoned.create();
  for (const config of CDSummoned.dataMap.getValues()) {
    figure.summoned.config = config;
    look(config.name, figure);
  }
  const bullet = BDBullet.create(figure, null, 1, null, null);
  const drawnOnZones = [E_BulletType.None, E_BulletType.BossBullet, E_BulletType.BossBullet2, E_BulletType.Monster_Skill_121_Fly];
  for (const [name, type] of Object.entries(E_BulletType)) {
    // A numeric enum also lists its reverse entries, whose values are names, so whatever isn't a
    // number is skipped.
    if (typeof type !== 'number' || drawnOnZones.includes(type)) continue;
    bullet.bullet.bulletType = type;
    look(name, bullet);
  }
  expect(found).toEqual({});
});
