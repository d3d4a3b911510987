/*
 * Checks a draggable and zoomable map, the passing on of colours to nodes below, and the sparse
 * grid. The map tests share one set-up, made anew before each of them, in which touch points and
 * map positions count from the same corner. Moves take effect with the next frame, so expectations
 * follow an `advance`.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { mouseWheel } from '#engine/input/mouse';
import { touchDown, touchMove, touchUp } from '#engine/input/touch';
import { Color, type Point } from '#engine/math';
import { Node } from '#engine/scene/Node';
import { advance, startFramework } from '#harness/framework';
import { CascadeColor } from './CascadeColor';
import { DraggableNode } from './DraggableNode';
import { Grid } from './Grid';

describe('a map of 1000 x 1000 in an area of 500 x 500', () => {
  let map: DraggableNode;
  const at = (x: number, y: number): Point => ({ x, y });
  const place = () => [map.x, map.y, map.scale].map((n) => Math.round(n * 100) / 100);
  // Moves the fingers within one frame, so that a pair is seen at its new places together.
  const fingers = async (...steps: [id: number, point: Point][]) => {
    for (const [id, point] of steps) touchMove(id, point);
    await advance(1 / 60);
  };

  beforeEach(() => {
    const { canvas } = startFramework();
    const corner = new Node('corner');
    corner.setPosition(-canvas.width / 2, -canvas.height / 2);
    canvas.addChild(corner);
    map = new DraggableNode();
    corner.addChild(map);
    map.setDisplaySize(500, 500);
    map.setContentSize(1000, 1000);
    map.setMaxScale(2);
  });

  test('one finger moves it as far as its edges', async () => {
    const heard: string[] = [];
    map.setFirstTouchHandler((event) => heard.push(event.name));
    touchDown(0, at(400, 400));
    await fingers([0, at(300, 350)]);
    expect(place()).toEqual([-100, -50, 1]);
    // Unlimited, the map would go to (-1300, 50). Its left edge may go no further than 500 - 1000
    // = -500, its lower one no higher than 0.
    await fingers([0, at(-900, 450)]);
    expect(place()).toEqual([-500, 0, 1]);
    touchUp(0, at(0, 450));
    await advance(1 / 60);
    expect(heard).toEqual(['began', 'moved', 'moved', 'ended']);
    // A map as large as its area has no room to move, and its smallest scale becomes 500 / 500 =
    // 1.
    map.setContentSize(500, 500);
    map.moveTo(-50, 50);
    expect([place(), map.getMinScale()]).toEqual([[0, 0, 1], 1]);
  });

  test('two fingers zoom about the middle between them at first, a third changes nothing', async () => {
    map.moveTo(-250, -250);
    touchDown(0, at(200, 250));
    touchDown(1, at(300, 250));
    await fingers([0, at(200, 250)], [1, at(300, 250)]);
    // The distance grows from 100 to 150, so the scale is 1.5. Map point (500, 500) lay under the
    // first middle (250, 250), and 250 - 500 * 1.5 = -500.
    await fingers([0, at(200, 250)], [1, at(350, 250)]);
    // what lay at (250, 250) still does
    expect(place()).toEqual([-500, -500, 1.5]);
    touchDown(2, at(100, 100));
    await fingers([2, at(450, 450)]);
    expect(place()).toEqual([-500, -500, 1.5]);
    // the two that are left are a new pair, at another distance
    touchUp(0, at(200, 250));
    // Fingers 1 and 2 are about 224 apart. Measured against the distance of the old pair, the
    // scale would leap.
    await fingers([2, at(450, 451)]);
    expect(place()).toEqual([-500, -500, 1.5]);
  });

  test('the wheel and code zoom within the limits, always covering the area', async () => {
    const told: number[] = [];
    map.setOnZoomChangedCallback((scale) => told.push(scale));
    mouseWheel(5, at(0, 0));
    await advance(1 / 60);
    expect(place()).toEqual([0, 0, 1.2]);
    // At scale 1.2 this is the furthest corner: 500 - 1200 = -700.
    map.moveTo(-700, -700);
    // The limit is 500 / 1000 = 0.5, where the map just covers the area and must lie at (0, 0).
    map.zoomTo(0.1, 250, 250);
    expect(place()).toEqual([0, 0, 0.5]);
    // The width alone would allow 500 / 200 = 2.5, so the scale ends at the limit of 2. The middle
    // of the rectangle, (500, 650), comes to the middle of the area: 250 - 1000 = -750 and 250 -
    // 1300 = -1050.
    map.zoomToRect({ x: 400, y: 600, width: 200, height: 100 }, 25, null, null, true);
    expect(place()).toEqual([-750, -1050, 2]);
    expect(told).toEqual([1.2, 0.5]);
  });
});

test('CascadeColor gives a changed colour to all nodes below', async () => {
  const { canvas } = startFramework();
  const [top, child, later] = [new Node(), new Node(), new Node()] as const;
  top.addChild(child);
  canvas.addChild(top);
  top.addComponent(CascadeColor);
  top.color = Color.hex('#ff0000');
  await advance(1 / 60);
  // Added after the change, so it stays white until the top node's colour changes again.
  child.addChild(later);
  await advance(1 / 60);
  expect([child.color.rgb, later.color.rgb]).toEqual([0xff0000, 0xffffff]);
  top.color = Color.hex('#00ff00');
  await advance(1 / 60);
  expect([child.color.rgb, later.color.rgb]).toEqual([0x00ff00, 0x00ff00]);
});

test('a grid tells new cells from old ones, reads its text form and counts common cells', () => {
  const grid = new Grid<unknown>();
  // The third call does store the string, but "5" and 5 count as equal, so it reports no change.
  expect([grid.setValue(1, 2, 5), grid.setValue(1, 2, 5), grid.setValue(1, 2, '5')]).toEqual([
    true,
    false,
    false,
  ]);
  // Row 0 does not exist; row 2 does, but has no cell at x 0.
  expect([grid.getValue(0, 0), grid.getValue(0, 2)]).toEqual([null, undefined]);
  grid.removeRos(2);
  expect(grid.getValue(1, 2)).toBeNull();

  const other = new Grid<unknown>();
  // Refused in turn: a field too few, 4 bits that do not fill lines of 3, a width of 0, and a
  // width that is no number and is read as 0.
  for (const text of ['0|0|2', '0|0|3|0110', '0|0|0|0110', '0|0|x|']) grid.fillBySerializeText(text);
  expect(grid.calcNums(true)).toBe(0);
  // With width 2, bit 1 is the cell (1, 0) and bit 2 the cell (0, 1). The other grid has (0, 0) as
  // well, so two cells are common.
  grid.fillBySerializeText('0|0|2|0110');
  other.fillBySerializeText('0|0|2|1110');
  expect([grid.getValue(1, 0), grid.getValue(0, 1), grid.getValue(0, 0)]).toEqual([true, true, undefined]);
  expect([grid.calcNums(true), grid.calcIntersectionNums(other, true)]).toEqual([2, 2]);
  const lines: unknown[] = [];
  const log = vi.spyOn(console, 'log').mockImplementation((line) => void lines.push(line));
  other.debugDump(true);
  log.mockRestore();
  // Line y = 1 comes first and has its cell at x 0; line y = 0 has both.
  expect(lines).toEqual(['10', '11']);
});
