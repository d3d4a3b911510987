/*
 * Sends requests to keepEffects behind a real HTTP server and checks the status, the file and the
 * texts reported to the callback. Each test has its own file, server and empty list of reports;
 * the function that beforeEach returns clears them away afterwards.
 */
import fs from 'node:fs';
import http from 'node:http';
import os from 'node:os';
import path from 'node:path';
import { beforeEach, expect, test } from 'vitest';
import { EFFECT_LAYOUT, keepEffects, layoutText } from './effectLayout.mjs';

const entry = {
  ...{ resType: 3, id: 'star', name: '星', order: 1000, posX: -2.5, posY: 0 },
  ...{ scaleX: 1, scaleY: 1, rotate: 0 },
};

let file;
let address;
let written;

beforeEach(async () => {
  const folder = fs.mkdtempSync(path.join(os.tmpdir(), 'effects-'));
  file = path.join(folder, 'layout.json');
  // No request names part 16002, so it shows that the other parts keep their lists.
  fs.writeFileSync(file, layoutText({ 12002: [entry], 16002: [] }));
  written = [];
  const server = http.createServer(keepEffects(file, (text) => written.push(text)));
  // Port 0 lets the system choose a free one, so the address is known only once the server
  // listens.
  await new Promise((done) => server.listen(0, '127.0.0.1', done));
  address = `http://127.0.0.1:${server.address().port}`;
  return () => {
    server.close();
    fs.rmSync(folder, { recursive: true });
  };
});

/**
 * An undefined origin becomes the server's own address. The cases with a faulty body rely on this:
 * with a foreign origin they would get 403 before the body is looked at.
 */
const send = async (body, origin = address) => {
  const answer = await fetch(address, { method: 'POST', headers: { origin }, body });
  return answer.status;
};

test('parts that were changed take the place of their old lists; the same once more writes nothing', async () => {
  const part = JSON.stringify({ 12002: [], 13001: [entry] });
  // The second request starts after the first is answered and finds its own text in the file, so
  // one report is expected.
  expect([await send(part), await send(part)]).toEqual([200, 200]);
  const text = fs.readFileSync(file, 'utf8');
  expect(JSON.parse(text)).toEqual({ 12002: [], 13001: [entry], 16002: [] });
  expect(written).toEqual([text]);
});

test.each([
  ['another site', JSON.stringify({ 12002: [] }), 'http://elsewhere.test', 403],
  ['no origin', JSON.stringify({ 12002: [] }), 'null', 403],
  ['no JSON', '{', undefined, 400],
  ['a list', '[]', undefined, 400],
  ['no part', JSON.stringify({ dress: [] }), undefined, 400],
  ['a field too few', JSON.stringify({ 12002: [{ ...entry, rotate: undefined }] }), undefined, 400],
  ['a field too many', JSON.stringify({ 12002: [{ ...entry, more: 1 }] }), undefined, 400],
  ['a text for a number', JSON.stringify({ 12002: [{ ...entry, posX: '1' }] }), undefined, 400],
])('%s changes nothing', async (_what, body, origin, status) => {
  const before = fs.readFileSync(file, 'utf8');
  expect(await send(body, origin)).toBe(status);
  expect(fs.readFileSync(file, 'utf8')).toBe(before);
});

test('the project’s own file is written as this writes it', () => {
  // The path is relative, so the tests have to run in the project's root.
  const text = fs.readFileSync(`content/${EFFECT_LAYOUT}`, 'utf8');
  expect(layoutText(JSON.parse(text))).toBe(text);
});
