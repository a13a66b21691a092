/** Estimates of the way between two cells from their distance in rows and in columns. */
export class PFHeuristic {
  static manhattan(rows: number, cols: number): number {
    return rows + cols;
  }

  static euclidean(rows: number, cols: number): number {
    return Math.floor(Math.sqrt(rows * rows + cols * cols));
  }

  static octile(rows: number, cols: number): number {
    return (Math.SQRT2 - 1) * Math.min(rows, cols) + Math.max(rows, cols);
  }

  static chebyshev(rows: number, cols: number): number {
    return Math.max(rows, cols);
  }
}
