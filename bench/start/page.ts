// The release's program, which also tells when its login screen and the mansion can be used, and lets the benchmark sign in.
import { app, assets, CheckBox, EditBox, platform, type SceneNode, Vector2 } from '../../src/engine';
import { PRE_LOAD_PREFABS, WndLoginLoading } from '../../src/wnds/login/WndLoginLoading';
import { WndNoticeBox } from '../../src/wnds/login/WndNoticeBox';
import '../../src/main';

/** Of windows that players open often, and that nothing has loaded before. */
const LAYOUTS = [
  'activity/daily_sign',
  'arena/arena_main',
  'back_pack/back_pack',
  'battle/battle_entrance',
  'chapter/chapter_select',
  'chat/wnd_chat_main',
  'draw_card/draw_card_main',
  'events/events_main',
  'friend/wnd_friend_main',
  'function/profit_main',
  'hero/hero_upgrade_interface',
  'store/store_main',
];

/** The front-most node of this name that shows. */
export function find(name: string, node = app.scene?.root): SceneNode | null {
  if (!node?.active || !node.isValid) return null;
  if (node.name === name) return node;
  for (const child of node.children.toReversed()) {
    const found = find(name, child);
    if (found) return found;
  }
  return null;
}

const startPage = {
  /** When the login screen could be seen, when the page was last tapped, and when the mansion's controls could be reached. */
  times: { shownAt: 0, tappedAt: 0, enteredAt: 0 },
  /** Whether everything is there that comes while the player signs in. */
  isLoaded: () => PRE_LOAD_PREFABS.every((name) => assets.get(`prefabs/${name}`, 'prefab')),
  canEnter: () => !!find('select_server'),
  /** Seconds until the windows' layouts are there with their pictures, one after the other. */
  async loadWindows(): Promise<number> {
    const start = performance.now();
    for (const name of LAYOUTS)
      await new Promise<void>((done, fail) => assets.load(`prefabs/ui/${name}`, 'prefab', (error) => (error ? fail(error) : done())));
    return (performance.now() - start) / 1000;
  },
  fillIn(account: string): void {
    for (const row of ['account', 'password']) {
      const box = find(row)?.child('input')?.get(EditBox);
      if (box) box.text = account;
    }
    const toggle = find('toggle')?.get(CheckBox);
    if (toggle) toggle.checked = true;
  },
  /** The middle of a node on the page. */
  placeOf(name: string): [x: number, y: number] {
    const node = find(name);
    const { canvas } = platform.surface;
    if (!node || !canvas || !app.scene) throw new Error(`${name} does not show`);
    const { x, y } = node.toWorld(new Vector2((0.5 - node.anchorX) * node.width, (0.5 - node.anchorY) * node.height));
    const scale = canvas.clientWidth / app.scene.root.width;
    return [x * scale, canvas.clientHeight - y * scale];
  },
};
export type StartPage = typeof startPage;
Object.assign(globalThis, startPage);

// They would lie over the button.
WndNoticeBox.isNoticeTip = true;
const { times } = startPage;
window.addEventListener('pointerup', () => (times.tappedAt = performance.now()), true);
app.frameEnd.add(() => {
  if (!times.shownAt && find('btn_game')) times.shownAt = performance.now();
  if (times.tappedAt && !times.enteredAt && !WndLoginLoading.instance && find('btn_expand')) times.enteredAt = performance.now();
});
