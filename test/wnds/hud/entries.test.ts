import { expect, test } from 'vitest';
import { MyServer } from '../../../src/data/MyServer';
import { SceneNode } from '../../../src/engine';
import { E_GameFeature } from '../../../src/shared/enums';
import { hubEntries } from '../../../src/wnds/activity/entries';
import { campaignEntries } from '../../../src/wnds/campaign/entries';
import { leftEntries, welfareEntries } from '../../../src/wnds/hud/entries/left';
import { mainEntries } from '../../../src/wnds/hud/entries/main';
import { menuEntries } from '../../../src/wnds/hud/entries/menu';
import { offerEntries } from '../../../src/wnds/hud/entries/offers';
import { signedIn } from '../../support/signedIn';

await signedIn();

test('entries are shut as long as their feature is; these have none, or look after themselves', () => {
  const features = Object.values(E_GameFeature).filter((feature) => typeof feature === 'number');
  const activities = (isOpen: boolean): string[] => {
    for (const feature of features) MyServer.sdPlayer.guideMgr.putFeatureUnlockLog(feature, Number(isOpen));
    return hubEntries().flatMap(({ node, isShown }) => (isShown() ? node : []));
  };
  expect(activities(true)).toEqual(hubEntries().map(({ node }) => node));
  const forAll = ['btn_hero_party', 'btn_weapon_party', 'btn_lucky', 'btn_permanent_gift', 'btn_limit_task', 'btn_turntable'];
  expect(activities(false)).toEqual(forAll);

  const mansion = [...mainEntries, ...leftEntries, ...welfareEntries(new SceneNode(), () => {}), ...menuEntries, ...offerEntries];
  const free = [...mansion, ...campaignEntries].flatMap(({ node, feature }) => (feature ? [] : node));
  expect([...new Set(free)]).toEqual([
    ...['btn_street_enter', 'btn_kuanghuan', 'btn_fu_li', 'btn_share', 'btn_limit_gift_b', 'btn_mansion_skin', 'btn_player_skin'],
    ...['chapter_reward', 'hangup_reward', 'btn_big_star', 'btn_formation', 'btn_liupai'],
  ]);
});
