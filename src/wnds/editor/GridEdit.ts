// Draws the cells of a venue over a layout, for whoever arranges its art: `/?view=editor/street_grid`. It needs the walk file
// alone, so it leaves the player and his business as they are.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { EPFOrientation } from '../../api/packages/pathfinding/EPFOrientation';
import { SBIZFindPath } from '../../data/struct_business';
import { app, Component, Drawing, registerComponent, type SettingKind } from '../../engine';
import { E_BIZVenueType } from '../../shared/enums';
import { BIZPathFind } from '../business/data/BIZPathFind';
import { BIZVenue } from '../business/data/venue/BIZVenue';
import { drawGrid } from '../business/layers/BIZGraphics';
import { pathGrids } from '../business/venueFiles';

/** A scene may have a node of this name to draw on. In a map that is opened on its own the component draws where it is. */
const SURFACE = 'Grid Edit';

export class GridEdit extends Component {
  static override settings: Readonly<Record<string, SettingKind>> = { venueType: 'number' };

  venueType = E_BIZVenueType.Mansion;

  override start(): void {
    pathGrids.load(() => {
      const file = BIZVenue.venuePathGridData.get(this.venueType);
      if (!file || !this.node.isValid) return;
      const grid = SBIZFindPath.create();
      BIZPathFind.init(grid, file);
      const surface = (app.scene && NodeUtils.getChildByName(app.scene.root, SURFACE)) ?? this.node;
      const drawing = surface.get(Drawing) ?? surface.add(Drawing);
      drawing.lineWidth = grid.orientation === EPFOrientation.Orthogonal ? 1 : 4;
      drawGrid(drawing, grid);
      grid.destroy();
    });
  }
}

registerComponent('GridEdit', GridEdit);
