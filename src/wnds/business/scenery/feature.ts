/*
 * Connects the scenery to the rest of the game on import, by filling in sceneHooks and gameHooks,
 * and passes a change of the player's mansion skin on as MansionSkinUpdate.
 */
import { IAsync } from '../../../api/event/IAsync';
import { E_PlayerInfo, PlayerInfo } from '../../../data/struct';
import { gameHooks } from '../../../game/gameHooks';
import { E_AsyncEvent } from '../../../shared/enums';
import { sceneHooks } from '../layers/sceneHooks';
import { MansionEffect } from '../mansion_effect/MansionEffect';
import { loadMansionBg, preLoadPrefab } from '../mansion_effect/preload';
import { AddEmojiEffect } from '../using_device_effect/AddEmojiEffect';

sceneHooks.dressMansion = (map, screen) => {
  MansionEffect.init(map, screen);
  // A function and not a number, so that each call reads the count as it stands then.
  return () => MansionEffect.unLoadedResCount;
};
sceneHooks.sweat = (figure) => AddEmojiEffect.sweating(figure);
gameHooks.loadMansion = loadMansionBg;
gameHooks.addMansionPrefabs = preLoadPrefab;
IAsync.on(PlayerInfo.EVENT_ID, MansionEffect, (_id: unknown, field: number) => {
  if (field === E_PlayerInfo.MANSION_SKIN) IAsync.dispatch(E_AsyncEvent.MansionSkinUpdate);
});
