// What the comparison uses of a package that is installed at its first run only.
declare module 'pixi.js' {
  export class Texture {
    static from(picture: HTMLCanvasElement): Texture;
  }
  export class Sprite {
    constructor(options: { texture: Texture; anchor: number; position: { x: number; y: number } });
    angle: number;
  }
  export class Application {
    readonly stage: { addChild(child: Sprite): void };
    init(options: object): Promise<void>;
    render(): void;
  }
}
