import { IAsync } from '../../../api/event/IAsync';
import { E_PlayerInfo, PlayerInfo } from '../../../data/struct';
import { gameHooks } from '../../../game/gameHooks';
import { E_AsyncEvent, E_ResId } from '../../../shared/enums';
import { earningsHooks } from '../../new_guide/earnings';
import { BIZWorld } from '../data/BIZWorld';
import { sceneHooks } from '../layers/sceneHooks';
import { MansionEffect } from '../mansion_effect/MansionEffect';
import { loadMansionBg, preLoadPrefab } from '../mansion_effect/preload';
import { AddEmojiEffect } from '../using_device_effect/AddEmojiEffect';

sceneHooks.dressMansion = (map, screen) => {
  MansionEffect.init(map, screen);
  return () => MansionEffect.unLoadedResCount;
};
sceneHooks.sweat = (figure) => AddEmojiEffect.sweating(figure);
earningsHooks.coinsOnFloor = (hall) => {
  const halls = BIZWorld.world?.getVenueValues().filter(({ venue }) => !hall || venue.venueType === hall) ?? [];
  const piles = halls.flatMap(({ venue }) => venue.getRewardValues());
  return piles.reduce((sum, { reward }) => sum + reward.getRes(E_ResId.Coin), 0);
};
gameHooks.loadMansion = loadMansionBg;
gameHooks.addMansionPrefabs = preLoadPrefab;
IAsync.on(PlayerInfo.EVENT_ID, MansionEffect, (_id: unknown, field: number) => {
  if (field === E_PlayerInfo.MANSION_SKIN) IAsync.dispatch(E_AsyncEvent.MansionSkinUpdate);
});
