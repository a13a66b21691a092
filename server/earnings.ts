// What the business earns in a minute. Whatever pays "so many minutes of income" reads it from the player.
import type { Player } from '../src/data/struct';
import { E_ResId } from '../src/shared/enums';
import { SDBusiness } from '../src/shared/server_data/SDBusiness';
import { SDPlayer } from '../src/shared/server_data/SDPlayer';

export function noteEarnings(player: Player): void {
  const { business } = player;
  const income = SDBusiness.getIncomePerMin(player);
  for (const resId of [E_ResId.Coin, E_ResId.Book, E_ResId.EnergyShards]) {
    const speed = income.get(resId) ?? 0;
    business.putEarnSpeed(resId, speed);
    business.putMaxEarnSpeed(resId, Math.max(speed, business.getMaxEarnSpeed(resId)));
  }
  business.prosperous = Math.floor(SDPlayer.getProsperous(player));
}
