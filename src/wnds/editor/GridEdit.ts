// Draws the cells of a venue over a layout, for whoever arranges its art: `/?view=editor/street_grid`. It needs the walk file
// alone, so it leaves the player and his business as they are.
import { SBIZFindPath } from '../../data/struct_business';
import { Component, Drawing, registerComponent, type SettingKind } from '../../engine';
import { E_BIZVenueType } from '../../shared/enums';
import { BIZPathFind } from '../business/data/BIZPathFind';
import { BIZVenue } from '../business/data/venue/BIZVenue';
import { drawGrid } from '../business/layers/BIZGraphics';
import { pathGrids } from '../login/venueFiles';

export class GridEdit extends Component {
  static override settings: Readonly<Record<string, SettingKind>> = { venueType: 'number' };

  venueType = E_BIZVenueType.Mansion;

  override start(): void {
    pathGrids.load(() => {
      const file = BIZVenue.venuePathGridData.get(this.venueType);
      if (!file || !this.node.isValid) return;
      const grid = SBIZFindPath.create();
      BIZPathFind.init(grid, file);
      drawGrid(this.node.get(Drawing) ?? this.node.add(Drawing, { lineWidth: 1 }), grid);
      grid.destroy();
    });
  }
}

registerComponent('GridEdit', GridEdit);
