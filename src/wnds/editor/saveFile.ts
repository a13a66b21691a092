// The editor's files are written by the development server.
import { platform } from '../../engine';

/** Files that are being written, each with what it is to hold after that. */
const writing = new Map<string, string>();

/** `file` lies below the assets and has no ending. One request at a time: the last text is the one that stays. */
export function saveFile(file: string, json: string): void {
  const isBusy = writing.has(file);
  writing.set(file, json);
  if (!isBusy) void write(file);
}

async function write(file: string): Promise<void> {
  for (let body: string | undefined; body !== writing.get(file); ) {
    body = writing.get(file);
    try {
      const { status } = await platform.request({ url: `save/${file}`, method: 'PUT', body, answer: 'text' });
      if (status !== 200) throw new Error(`the server answers ${status}`);
    } catch (error) {
      console.error(`${file} is not saved: ${(error as Error).message}`);
    }
  }
  writing.delete(file);
}
