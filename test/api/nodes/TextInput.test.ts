/*
 * Takes one text field through typing, setting text by code and resizing, on a headless scene with
 * simulated input.
 */
import { expect, test } from 'vitest';
import { IAsync } from '../../../src/api/event/IAsync';
import { TextInput } from '../../../src/api/nodes/TextInput';
import { SensitiveWord } from '../../../src/api/utils/SensitiveWord';
import { app } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import { E_AsyncEvent } from '../../../src/shared/enums';

test('a field filters what is typed, tells about changes and keeps its margins', async () => {
  const t = await startHeadless({ scene: 'hello' });
  SensitiveWord.addSensitiveWordToHashMap(['坏话']);
  const changes: string[] = [];
  const field = new TextInput('images/common/bg/sunken', 200, 40).setPlaceHolderText('请输入');
  app.scene?.canvas.addChild(field);
  IAsync.on(E_AsyncEvent.EditBoxTextChange, field, (_field, text) => void changes.push(text));
  const { sysInput } = field;
  t.tap(field);
  sysInput.type('说坏话');
  // The two signs of the listed word turn into a single star, and listeners hear the filtered
  // text.
  expect([field.getText(), changes]).toEqual(['说*', ['说*']]);
  sysInput.finish();
  field.setText('说*').setText('好');
  // Setting text by code is reported too, even when it equals what is already there.
  expect(changes.splice(0)).toEqual(['说*', '说*', '好']);
  field.noCheckSensitiveWord = true;
  sysInput.type('坏话');
  // With the flag set, the word stays as typed, and this input is not reported.
  expect([field.getText(), changes]).toEqual(['坏话', []]);
  sysInput.finish();

  field.width = 300;
  field.height = 60;
  t.step();
  const { width, height, x } = sysInput.node;
  // The inner field and its label stay 16 narrower and 6 lower than the outer one: 300 - 16 = 284
  // and 60 - 6 = 54.
  expect([width, height, x, sysInput.label?.width, sysInput.label?.height]).toEqual([284, 54, 0, 284, 54]);
  t.stop();
});
