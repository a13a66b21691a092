// Everything that is loaded by path.
import './data';
import './pictures';
import './prefabs';

export type { Art } from './Art';
export { art } from './Art';
export { Asset } from './Asset';
export type { LoadDone, LoadProgress } from './AssetStore';
export { assets } from './AssetStore';
export { Atlas } from './Atlas';
export { BytesAsset, FontAsset, JsonAsset } from './data';
export type { Kind } from './FileIndex';
export { FolderFiles } from './FolderFiles';
export { Prefab } from './Prefab';
export { SpriteFrame } from './SpriteFrame';
export { Texture } from './Texture';
export { WebFiles } from './WebFiles';
