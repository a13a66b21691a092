/** A click that asks the server: further ones do nothing until it has answered. */
export function asking(ask: () => Promise<unknown>): () => Promise<void> {
  let isWaiting = false;
  return async () => {
    if (isWaiting) return;
    isWaiting = true;
    try {
      await ask();
    } finally {
      isWaiting = false;
    }
  };
}
