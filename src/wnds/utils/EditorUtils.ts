import { app } from '../../engine';
import { E_BIZVenueType } from '../../shared/enums';

/** The scenes in which the editor opens in place of the game, and the venue that each is for. */
export const EditorScene: Readonly<Record<string, E_BIZVenueType>> = {
  'map-ability-chamber': E_BIZVenueType.AbilityChamber,
  'map-bathroom': E_BIZVenueType.Bathroom,
  'map-fight-hall': E_BIZVenueType.FightHall,
  'map-gravity-chamber': E_BIZVenueType.GravityChamber,
  'map-therapy-room': E_BIZVenueType.TherapyRoom,
  'map-mansion': E_BIZVenueType.Mansion,
  'map-street': E_BIZVenueType.Street,
};

export class EditorUtils {
  static isEditorMode(): boolean {
    return !!app.scene && app.scene.name in EditorScene;
  }
}
