import { beforeEach, expect, test } from 'vitest';
import type { HashMap } from '../../../src/api/struct/HashMap';
import type { Player } from '../../../src/data/struct';
import { SDPlayer } from '../../../src/shared/server_data/SDPlayer';
import { fixturePlayer } from '../../support/player';

let player: Player;
beforeEach(() => {
  player = fixturePlayer();
});
const of = (map: HashMap<number, number>) => Object.fromEntries(map.getKeys().map((key, i) => [key, map.getValues()[i]]));

test('x', () => {
  for (const name of Object.getOwnPropertyNames(SDPlayer))
    if (/^get(Biz)?Attr|^getPlayerAttr|Income|Prosp/.test(name)) {
      try {
        const r = (SDPlayer as any)[name](player);
        console.log(name, typeof r === 'number' ? r : JSON.stringify(of(r)));
      } catch (e) {
        console.log(name, e);
      }
    }
  console.log(
    SDPlayer.getBattleMaxHeroPower(player, 3),
    SDPlayer.getBattleMaxHeroPower(player, 99),
    SDPlayer.getBattleMaxHeroPowerInTeam(player, 2, 0),
    SDPlayer.getBattleTotalPower(player, 0),
  );
});
