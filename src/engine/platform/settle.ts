/** Lets everything happen that waits for the program to pause: promises, and on a page answers from outside too. */
export function settle(): Promise<void> {
  return new Promise((resolve) => {
    if (typeof setImmediate === 'function') setImmediate(resolve);
    else setTimeout(resolve);
  });
}
