// The curious child: what it touches next, and what it notices.
import { pick, pickBy, random } from './chance.mjs';
import { buttonOf, collect, exact, here, isNew, kindOf, kinds, note, now, result, trail } from './notes.mjs';
import { height, width } from './options.mjs';
import { plain, sleep } from './page.mjs';
import { drag, errors, hideFor, interrupt, look, reload, shoot, start, tap, type } from './phone.mjs';

/** Seconds without any effect, after which a screen is suspected to be a dead end. */
const DEAD_END = 20;
/** Seconds that a view may take to open. */
const OPENING = 20;
const BACK = /close|back|return|cancel|quit|exit/i;

/** What was touched last and where, to learn where it leads. */
let pressed = null;
/** Since when nothing has had any effect. */
let still = { since: 0, mark: '' };

const touchable = (seen) =>
  seen.targets.filter((t) => ['button', 'area', 'field'].includes(t.kind) && !t.large);
const newness = (target) => {
  const often = kinds.get(kindOf(exact(target))) ?? 0;
  const same = buttonOf(target).touches;
  return (same ? 0.3 / (1 + same) : 1) / (1 + often);
};

/** The buttons that lead, over other views, to the nearest one with something new; those back when it lies below. */
function wayToNews(seen) {
  const nexts = (view) =>
    Object.entries(result.buttons).flatMap(([key, { leadsTo }]) =>
      key.startsWith(`${view} > `) ? leadsTo.map((to) => [key, to]) : [],
    );
  const hasNews = (view) =>
    Object.keys(result.buttons).some((key) => key.startsWith(`${view} > `) && isNew(key));
  const known = new Set([seen.view]);
  let edge = nexts(seen.view).map(([first, view]) => ({ first, view }));
  while (edge.length) {
    const found = edge.filter(({ view }) => hasNews(view)).map(({ first }) => first);
    const here = touchable(seen).filter((t) => found.includes(exact(t)));
    if (here.length) return here;
    edge = edge
      .filter(({ view }) => !known.has(view) && known.add(view))
      .flatMap(({ first, view }) => nexts(view).map(([, to]) => ({ first, view: to })));
  }
  return touchable(seen).filter((t) => BACK.test(t.name));
}

async function press(target) {
  const button = buttonOf(target);
  button.touches++;
  const kind = kindOf(exact(target));
  kinds.set(kind, (kinds.get(kind) ?? 0) + 1);
  pressed = { key: exact(target), id: here.last.id };
  const mood = random();
  const how = mood < 0.1 ? 'twice at once' : mood < 0.14 ? 'for long' : '';
  note(`touches ${exact(target)} ${how}`.trim());
  await tap(target, how === 'for long' ? 1200 : 50);
  if (how === 'twice at once') {
    await sleep(60);
    await tap(target);
  }
  if (target.kind === 'field') await type();
}

async function goBack(seen) {
  const ways = touchable(seen).filter((t) => BACK.test(t.name));
  if (ways.length) return press(pick(ways));
  note('touches beside the dialog');
  pressed = { key: 'beside it', id: seen.id };
  await tap({ x: width / 2, y: 12 });
}

async function act(seen) {
  const buttons = touchable(seen);
  const lists = seen.targets.filter((t) => t.kind === 'list');
  const mood = random();
  pressed = null;
  const [from, to] = seen.way;
  if (to && random() < 0.5) {
    note('drags along the arrow');
    await drag(from, to.x - from.x, to.y - from.y);
  } else if (mood < 0.008) {
    note('loads the page again');
    await reload();
    here.last = null;
  } else if (mood < 0.02) {
    note('hides the page for a while');
    await hideFor(1000 + random() * 4000);
  } else if (mood < 0.06) {
    const place = { x: Math.round(random() * (width - 2)) + 1, y: Math.round(random() * (height - 2)) + 1 };
    note(`touches somewhere: ${place.x}, ${place.y}`);
    pressed = { key: 'somewhere', id: seen.id };
    await tap(place);
  } else if (mood < (lists.length ? 0.18 : 0.08)) {
    const from = pick(lists) ?? { x: width / 2, y: height / 2, name: 'the screen', ways: [true, true] };
    const far = (random() < 0.7 ? -1 : 1) * (0.2 + random() * 0.4);
    const [dx, dy] = from.ways[0] && (!from.ways[1] || random() < 0.5) ? [far * width, 0] : [0, far * height];
    note(`drags ${from.name} by ${Math.round(dx)}, ${Math.round(dy)}`);
    await drag(from, dx, dy);
  } else if (mood < 0.24 || !buttons.length) {
    await goBack(seen);
  } else {
    const fresh = buttons.filter((t) => !buttonOf(t).touches && !(kinds.get(kindOf(exact(t))) > 3));
    // a way that was gone often has not led to the news
    const away = wayToNews(seen).filter((t) => random() < 3 / (3 + buttonOf(t).touches));
    const wanted = fresh.length ? fresh : away.length && random() < 0.7 ? away : buttons;
    await press(pickBy(wanted, newness));
  }
}

/** Waits for a view's entrance, then 1 s, and takes its picture. */
async function meet(seen) {
  const view = (result.views[seen.view] = { first: now(), visits: 0, touches: 0, waysOut: {} });
  const until = Date.now() + OPENING * 1000;
  let next = seen;
  // what it shows first may take a while; its buttons come at the end
  while (!(next.stands && touchable(next).length) && next.id === seen.id && Date.now() < until) {
    await sleep(200);
    next = await look();
  }
  if (next.id === seen.id && !next.stands) view.neverOpened = true;
  await sleep(1000);
  view.picture = await shoot(`views/${seen.view}.png`);
  const after = await look();
  if (after.view !== seen.view) view.pictureOf = after.view;
  return after;
}

/** Everything once, the ways out first. True as soon as something has had an effect. */
async function tryEverything(seen) {
  const all = touchable(seen).sort((a, b) => BACK.test(b.name) - BACK.test(a.name));
  const beside = [
    { x: width / 2, y: 12 },
    { x: width / 2, y: height / 2 },
    { x: width / 2, y: height - 12 },
  ];
  for (const target of [...all.slice(0, 15), ...beside]) {
    note(`tries ${target.name ? exact(target) : `${target.x}, ${target.y}`}`);
    await tap(target);
    await sleep(900);
    const after = await look();
    if (after.mark !== seen.mark) return true;
  }
  return false;
}

/** After a broken screen: the same player again, or a new one when that does not help. */
export async function recover(why) {
  result.restarts.push({ at: now(), why, touches: [...trail] });
  collect(errors);
  here.last = null;
  try {
    await interrupt();
    await reload();
    note('the page was loaded again');
  } catch (error) {
    result.restarts.push({
      at: now(),
      why: `${plain(error.message)}; a new player begins`,
      touches: [...trail],
    });
    collect(errors);
    await start();
    note('a new player began');
  }
}

async function checkDeadEnd(seen) {
  if (seen.mark !== still.mark) still = { since: Date.now(), mark: seen.mark };
  const known = result.deadEnds.find((d) => d.view === seen.view && d.mark === seen.mark);
  if (Date.now() - still.since < (known ? DEAD_END / 4 : DEAD_END) * 1000) return;
  if (known) {
    known.count++;
    still = { since: Date.now(), mark: '' };
    await recover(`dead end in ${seen.view}, again`);
    return;
  }
  const before = [...trail];
  if (await tryEverything(seen)) {
    still = { since: Date.now(), mark: '' };
    return;
  }
  const picture = await shoot(`dead-end-${result.deadEnds.length + 1}.png`);
  const targets = touchable(seen).map(exact);
  const { view, open, mark } = seen;
  result.deadEnds.push({ at: now(), count: 1, view, open, mark, targets, picture, touches: before });
  still = { since: Date.now(), mark: '' };
  await recover(`dead end in ${seen.view}`);
}

/** Where the last touch has led. */
function learn(seen) {
  const before = here.last;
  here.last = seen;
  if (!before || before.id === seen.id) return;
  if (result.views[seen.view]) result.views[seen.view].visits++;
  const key = pressed?.id === before.id ? pressed.key : 'by itself';
  const button = result.buttons[key];
  // what lay below it depends on where it was opened
  const news = seen.view && !before.open.includes(seen.view);
  if (button && news && !button.leadsTo.includes(seen.view)) button.leadsTo.push(seen.view);
  // a question upon a screen may lead out of both; another dialog upon it is no way out
  for (const name of new Set(before.open)) {
    const left = !seen.open.includes(name) && result.views[name];
    if (left) left.waysOut[key] = (left.waysOut[key] ?? 0) + 1;
  }
}

export async function step() {
  let seen = await look();
  if (seen.view && !result.views[seen.view]) {
    learn(seen);
    seen = await meet(seen);
    still = { since: Date.now(), mark: '' };
  }
  learn(seen);
  for (const target of touchable(seen)) buttonOf(target);
  await checkDeadEnd(seen);
  // the page may be a new one now
  if (here.last !== seen) return;
  if (seen.targets.length) await act(seen);
  await sleep(300 + random() * 700);
  for (const error of collect(errors))
    if (result.errors.length <= 40)
      error.picture = await shoot(`errors/${result.errors.indexOf(error) + 1}.png`);
}
