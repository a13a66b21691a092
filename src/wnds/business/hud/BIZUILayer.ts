// The controls over the mansion.
import { MyNode } from '../../../api/nodes/MyNode';

export class BIZUILayer extends MyNode {
  resLoadComplete = true;
}
