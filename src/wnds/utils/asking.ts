/** For a click that leads to more than one request, such as through a video: further ones do nothing until all of it is over. */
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
