// What game code may use of the engine.
export { app } from './App';
export * from './assets';
export { AudioClip } from './audio/AudioClip';
export { audio } from './audio/AudioPlayer';
export { Color } from './core/Color';
export { Component } from './core/Component';
export { type Ease, type EaseName, eases } from './core/ease';
export { report } from './core/errors';
export { hooks } from './core/hooks';
export { type EventLink, runLinks } from './core/links';
export { Matrix } from './core/Matrix';
export type { NodeMouse, NodeTouch } from './core/NodeTouch';
export { Rect } from './core/Rect';
export { MAX_Z, SceneNode, type Type } from './core/SceneNode';
export { Signal } from './core/Signal';
export { componentNamed, registerComponent, type SettingKind } from './core/settings';
export { type Point, Vector2 } from './core/Vector2';
export { Vector3 } from './core/Vector3';
export { Vector4 } from './core/Vector4';
export { input } from './input/Input';
export { platform } from './platform/platform';
export { random, setRandomSource } from './platform/random';
export type * from './platform/types';
export { Camera } from './render/Camera';
export { display } from './render/Display';
export type { Painter, Span } from './render/Painter';
export { RenderComponent } from './render/RenderComponent';
export { Sprite } from './render/Sprite';

import './render/screen';

export { Align } from './ui/Align';
export { Drawing } from './ui/Drawing';
export { Layout } from './ui/Layout';
export { Mask } from './ui/Mask';
export { PressButton } from './ui/PressButton';
export { RichText } from './ui/RichText';
export { TextLabel } from './ui/TextLabel';
