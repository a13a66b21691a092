import { MyServer } from '../../src/data/MyServer';

/** A server that keeps texts, and nothing but: `calls` holds what else it was asked for. */
export function keepTexts(texts: Record<string, string> = {}): { readonly texts: Record<string, string>; readonly calls: string[] } {
  const calls: string[] = [];
  const callApi = async (name: string, { key, value }: { key: string; value: string }): Promise<unknown> => {
    if (name === 'other/GetStorage') return { isSucc: true, res: { value: texts[key] } };
    if (name === 'other/SetStorage') texts[key] = value;
    else calls.push(name);
    return { isSucc: true, res: {} };
  };
  Object.assign(MyServer, { wsClient: { callApi, isConnected: true }, isOnLine: true });
  return { texts, calls };
}
