// Roots of polynomials. Complex ones come as they are, `getRealSolutions` sorts them out.

export type Complex = { re: number; im: number };

/** A double root is known only to the square root of the machine's precision, and may leave the real line by as much. */
const IMAGINARY_TOLERANCE = 1e-6;
const MAX_STEPS = 200;

export class Formula {
  /** Appends the roots of a·t² + b·t + c: none for a constant. */
  static calcSquareFormulaZero(a: number, b: number, c: number, out: Complex[] = []): Complex[] {
    if (a === 0) {
      if (b !== 0) out.push({ re: -c / b, im: 0 });
      return out;
    }
    const middle = -b / (2 * a);
    const square = (b * b - 4 * a * c) / (4 * a * a);
    const offset = Math.sqrt(Math.abs(square));
    if (square >= 0) out.push({ re: middle + offset, im: 0 }, { re: middle - offset, im: 0 });
    else out.push({ re: middle, im: offset }, { re: middle, im: -offset });
    return out;
  }

  /** The roots of a·t⁴ + b·t³ + c·t² + d·t + e; leading zeros lower the degree. */
  static calcFourFormulaZero(a: number, b: number, c: number, d: number, e: number): Complex[] {
    if (a !== 0) return allRoots([b / a, c / a, d / a, e / a]);
    if (b !== 0) return allRoots([c / b, d / b, e / b]);
    return Formula.calcSquareFormulaZero(c, d, e);
  }

  static getRealSolutions(roots: readonly Complex[], out: number[] = []): number[] {
    for (const { re, im } of roots) if (Math.abs(im) < IMAGINARY_TOLERANCE * Math.max(1, Math.abs(re))) out.push(re);
    return out;
  }
}

function multiply(a: Complex, b: Complex): Complex {
  return { re: a.re * b.re - a.im * b.im, im: a.re * b.im + a.im * b.re };
}

function divide(a: Complex, b: Complex): Complex {
  const size = b.re * b.re + b.im * b.im;
  return { re: (a.re * b.re + a.im * b.im) / size, im: (a.im * b.re - a.re * b.im) / size };
}

/** All roots of tⁿ + k₀·tⁿ⁻¹ + k₁·tⁿ⁻² + …, found side by side by the method of Durand and Kerner. */
function allRoots(coefficients: readonly number[]): Complex[] {
  // Roots lie within this distance from 0. The start points must neither be real nor mirror each other.
  const radius = 1 + Math.max(...coefficients.map(Math.abs));
  const roots = coefficients.map((_, i) => {
    const angle = (2 * Math.PI * i) / coefficients.length + 0.4;
    return { re: radius * Math.cos(angle), im: radius * Math.sin(angle) };
  });
  for (let step = 0; step < MAX_STEPS; step++) {
    let change = 0;
    for (const root of roots) {
      let value: Complex = { re: 1, im: 0 };
      for (const k of coefficients) {
        value = multiply(value, root);
        value.re += k;
      }
      for (const other of roots) if (other !== root) value = divide(value, { re: root.re - other.re, im: root.im - other.im });
      root.re -= value.re;
      root.im -= value.im;
      change = Math.max(change, Math.abs(value.re), Math.abs(value.im));
    }
    if (change < 1e-15) break;
  }
  return roots;
}
