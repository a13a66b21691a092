// Rankings for samples: different people, and the player among them as himself.
import { MyServer } from '../data/MyServer';
import { SDPlayerProfile } from '../shared/server_data/SDPlayerProfile';
import { samplePeople } from '../wnds/friend/samples';

/** A row for each score, the best first. The player has the row of his rank, if the list is so long. */
export function sampleRanks(scores: readonly number[], ownRank: number, ownScore = scores[ownRank - 1]) {
  const myRank = { rank: ownRank, score: ownScore, player: SDPlayerProfile.playerDataToPlayerInfo(MyServer.sdPlayer) };
  const others = samplePeople(2 * scores.length).filter(({ nickname }) => nickname);
  const rankList = scores.map((score, i) => (i + 1 === ownRank ? myRank : { rank: i + 1, score, player: others[scores.length - 1 - i] }));
  return { rankList, myRank };
}
