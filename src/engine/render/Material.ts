import { Asset } from '../assets/Asset';
import { registerReader } from '../assets/readers';
import { type Effect, effects, type MaterialValue } from './effects';

/** How a drawing is coloured: one of the effects with its own values. Copy a shared one before changing its values. */
export class Material extends Asset {
  private static readonly shared = new Map<string, Material>();
  readonly values: Record<string, MaterialValue>;
  private readonly switches = new Set<string>();

  constructor(readonly effect: Effect) {
    super();
    this.values = { ...effect.values };
  }

  /** The material that all drawings without a wish of their own share, by its name; null for an unknown name. */
  static named(name: keyof typeof effects): Material;
  static named(name: string): Material | null;
  static named(name: string): Material | null {
    const known = Material.shared.get(name);
    if (known) return known;
    if (!Object.hasOwn(effects, name)) return null;
    const material = new Material(effects[name as keyof typeof effects]);
    material.path = name;
    Material.shared.set(name, material);
    return material;
  }

  copy(): Material {
    const copy = new Material(this.effect);
    copy.path = this.path;
    Object.assign(copy.values, this.values);
    for (const name of this.switches) copy.switches.add(name);
    return copy;
  }

  has(name: string): boolean {
    return Object.hasOwn(this.values, name);
  }

  /** Unknown names and numbers that are none change nothing. */
  set(name: string, value: MaterialValue): void {
    if (this.has(name) && !Number.isNaN(value)) this.values[name] = value;
  }

  define(name: string, on: boolean | number): void {
    if (on) this.switches.add(name);
    else this.switches.delete(name);
  }

  isDefined(name: string): boolean {
    return this.switches.has(name);
  }
}

registerReader('material', (reading) => {
  const material = Material.named(reading.path.replace(/^materials\//, ''));
  if (!material) reading.fail('no such material');
  return (material ?? Material.named('2d-sprite')).copy();
});
