import { readFileSync } from 'node:fs';

/**
 * What bundlers write into the program in place of these names (src/globals.d.ts).
 * @param {boolean} isDevelopment
 */
export const constants = (isDevelopment) => ({
  DEVELOPMENT: String(isDevelopment),
  VERSION: JSON.stringify(JSON.parse(readFileSync('assets/project.manifest', 'utf8')).version),
});
