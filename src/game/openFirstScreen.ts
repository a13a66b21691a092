// Where entering the game ends: at the home screen, and for new players at the comic before it.
import { Loader } from '../api/io/Loader';
import { MyServer } from '../data/MyServer';
import { E_BIZVenueType } from '../shared/enums';
import { SDVenue } from '../shared/server_data/SDVenue';
import { WndLoginLoading } from '../wnds/login/WndLoginLoading';
import { WndStoryboard } from '../wnds/login/WndStoryboard';
import { gameHooks } from './gameHooks';
import { homeSteps } from './loginSteps';

export function openFirstScreen(): void {
  const { sdPlayer } = MyServer;
  const loading = WndLoginLoading.instance;
  const knowsStory = Loader.getLocalStorage(`STORYBOARD_LOCAL_STORAGE_${sdPlayer.playerId}`) === '1';
  if (!loading) return;
  if (knowsStory || SDVenue.isVenueOpen(sdPlayer, E_BIZVenueType.FightHall)) openHome(loading);
  else {
    WndStoryboard.open();
    loading.close();
  }
}

/** `cover` stays until the home screen can be seen. */
export function openHome(cover: { close(): void }): void {
  homeSteps.run();
  gameHooks.uncoverHome(cover);
}
