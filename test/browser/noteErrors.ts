/** What went wrong on the page: in every engine in the same way, and from the program's first line on. */
const errors: string[] = [];
Object.assign(globalThis, { errors });

console.error = (...what: unknown[]) => void errors.push(what.map((one) => (one instanceof Error ? one.stack : String(one))).join(' '));
addEventListener('error', ({ message }) => errors.push(message));
addEventListener('unhandledrejection', ({ reason }) => errors.push(String(reason)));
