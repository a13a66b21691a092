import type { InputOptions, OutputOptions, Plugin } from 'rolldown';

/** How the page's program is bundled; release builds lose all code that stands behind DEVELOPMENT. */
export function pageBundle(development: boolean, file: string): InputOptions & { output: OutputOptions } {
  return {
    input: 'src/main.ts',
    platform: 'browser',
    transform: { define: { DEVELOPMENT: String(development) } },
    // Modules may import each other in circles; `tools/imports.mjs` finds the harmful ones.
    onLog: (level, log, next) => (level === 'warn' && log.code === 'CIRCULAR_DEPENDENCY') || next(level, log),
    output: { file, sourcemap: development, minify: !development, codeSplitting: false },
  };
}

/** Beside others who are at work: a module that they have not written yet stands empty. Goes with `shimMissingExports`. */
export const missingModules: Plugin = {
  name: 'missing',
  async resolveId(id, importer) {
    if (!importer || !id.startsWith('.')) return null;
    return (await this.resolve(id, importer, { skipSelf: true })) ?? '\0missing';
  },
  load: (id) => (id === '\0missing' ? 'export {};' : null),
};
