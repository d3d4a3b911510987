// Opens the built game again and again, takes things back from it at random while it starts and plays, and sees whether it
// always ends up playing: npm run storm -- [--runs 20] [--seed 1] [--pages 3] [--browser Chromium] [--out build/storm]
// Each run has a seed of its own: `--seed 17 --runs 1` repeats the 17th, but for the machine's haste.
import { mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import { parseArgs } from 'node:util';
import { choicesOf } from './choices.mjs';
import { plain, root, sleep, within } from './page.mjs';
import * as inPage from './storm/page.mjs';
import { openPhone, UPRIGHT } from './storm/phones.mjs';
import { openStormSite, SPOILED, Visit } from './storm/site.mjs';

const { values: options } = parseArgs({
  options: {
    runs: { type: 'string', default: '20' },
    seed: { type: 'string', default: '1' },
    pages: { type: 'string', default: '3' },
    browser: { type: 'string', default: 'Chromium' },
    out: { type: 'string', default: 'build/storm' },
  },
});
const [runs, firstSeed, pages] = ['runs', 'seed', 'pages'].map((name) => Number(options[name]));
const out = path.resolve(root, options.out);

const MONTH = readFileSync(path.join(root, 'test/saves/month.json'), 'utf8');
/** Milliseconds: the save goes on where it ended. */
const AHEAD = JSON.parse(MONTH).merge.lastSettlementTime * 1000 - Date.now();

/** Seconds in which it storms. */
const STORM = 20;
/** Seconds between two looks, for the main screen, and for all doors. Other browsers draw slowly without a graphics card. */
const [PAUSE, START, DOORS] = options.browser === 'Chromium' ? [1, 60, 90] : [3, 120, 300];
/** Bytes: no picture of the game is that small. */
const BLANK = 20_000;

/** Buttons of the main screen, and what they open. */
const doors = {
  CC_buttonSetting: 'vSettingDialog',
  CC_buttonFreeDress: 'vRoomDialog',
  CC_buttonShop: 'vMallDialog',
  CC_buttonSpeed: 'vMergeDialog',
  CC_buttonDailyQuest: 'vDailyQuestDialog',
  CC_buttonConcert: 'vConcertPosterDialog',
  CC_buttonJigsaw: 'vJigsawDialog',
};
const MOST_DOORS = 5;
const WAYS_OUT = ['CC_buttonClose', 'CC_buttonBack'];
/** Asks whether to leave a place. */
const QUESTION = 'vPromptDialog/CC_button2';
/** What questions, gifts and whatever else may greet her offer to tap. */
const answers = [
  QUESTION,
  'vPromptDialog/CC_button1',
  'vOfflineRewardDialog/CC_buttonReward',
  'vPvpDailyRewardDialog/CC_buttonReward',
  'vGotCoinDialog/CC_buttonClose',
  'vGotItemDialog/CC_buttonClose',
  'vShortCutShowDialog/CC_buttonClose',
];

/** What the doors must not make less. */
const wealthIn = ({ stage, player }) => ({ stages: Object.keys(stage.stageDatas).length, ...player.items });

/** One game in one storm. */
class Run {
  /** What has happened first, with its second. */
  #log = new Map();
  #begin = Date.now();
  /** What still has to end. */
  #endings = [];

  constructor(seed, site) {
    const { random, pick } = choicesOf(seed);
    const spoiled = new Map();
    const moments = [];
    const save = pick(['', MONTH]);
    // answers are spoiled by their number, all else has its moment; most comes early
    for (let left = 1 + Math.floor(random() * 4); left > 0; left--) {
      const [early, span] = [random() ** 2, random()];
      if (random() < 0.5) spoiled.set(Math.floor(early * 150), [pick(SPOILED), 3 + span * 27]);
      else moments.push({ at: early * STORM, choice: random(), seconds: 0.3 + span * 6 });
    }
    this.visit = new Visit(save, AHEAD, spoiled, (what) => this.say(what));
    this.address = site.welcome(seed, this.visit);
    this.moments = moments.sort((a, b) => a.at - b.at);
    Object.assign(this, { seed, random });
  }

  say(what) {
    const line = plain(what);
    if (!this.#log.has(line)) this.#log.set(line, ((Date.now() - this.#begin) / 1000).toFixed(1));
  }

  /** A page that hangs or is just being loaded answers nothing. */
  try(promise, seconds = 5) {
    return within(seconds, promise, 'the browser').catch(({ message }) => {
      this.say(message.split('\n')[0].slice(0, 150));
      return null;
    });
  }

  ask(fn, what) {
    return this.try(this.phone.run(fn, what));
  }

  async tap(names) {
    const button = await this.ask(inPage.findButton, names);
    if (!button) return;
    this.say(`tapped ${button.name}`);
    await this.try(this.phone.tap(button.point));
  }

  #later(seconds, end) {
    this.#endings.push(sleep(seconds * 1000).then(end));
  }

  async #hideFor(seconds, begin, end) {
    await this.ask(inPage.hide, true);
    if (begin) await this.try(begin());
    await sleep(seconds * 1000);
    if (end) await this.try(end());
    await this.ask(inPage.hide, false);
  }

  async #refuse(what) {
    this.visit.refused = what;
    await this.ask(inPage.refuse, what);
    this.#later(10, () => {
      this.visit.refused = '';
      return this.ask(inPage.refuse, '');
    });
  }

  #troubles() {
    const { phone, visit, address } = this;
    const hideFor = (...span) => this.#hideFor(...span);
    return {
      offline: () => {
        visit.offline = true;
        this.#later(5, () => (visit.offline = false));
      },
      'context lost': async (seconds) => {
        await this.ask(inPage.loseContext);
        this.#later(seconds, () => this.ask(inPage.restoreContext));
      },
      hidden: hideFor,
      reload: () => this.try(phone.reload(), 15),
      turned: async (seconds) => {
        await this.try(phone.turn(...UPRIGHT.toReversed()));
        this.#later(seconds, () => this.try(phone.turn(...UPRIGHT)));
      },
      'storage full': () => this.#refuse('storage'),
      'database blocked': () => this.#refuse('database'),
      'pictures not decoded': () => this.#refuse('decoder'),
      'a tap': () => this.tap(answers),
      ...phone.troubles({ address, hideFor }),
    };
  }

  async #storm() {
    const troubles = Object.entries(this.#troubles());
    const opened = Date.now();
    const until = (second) => sleep(Math.max(0, opened + second * 1000 - Date.now()));
    await this.try(this.phone.open(this.address), 15);
    for (const { at, choice, seconds } of this.moments) {
      await until(at);
      await this.#look();
      const [what, begin] = troubles[Math.floor(choice * troubles.length)];
      this.say(`${what} (${seconds.toFixed(1)} s)`);
      await begin(seconds);
    }
    await until(8);
    await Promise.all(this.#endings);
    this.visit.calm();
    this.say('all is well');
  }

  /** Keeps the first save that she has. */
  async #look() {
    this.first ??= this.visit.save ? JSON.parse(this.visit.save) : await this.ask(inPage.readSave);
    return this.first;
  }

  /** Asks again and again, with `meanwhile` between, and fails with `problem` at the end. */
  async #until(end, problem, isSo, meanwhile = () => {}) {
    for (let tries = 0; !(await isSo()); tries++) {
      if (Date.now() > end) throw Error(problem);
      await meanwhile(tries);
      await sleep(PAUSE * 1000);
    }
  }

  async #enter() {
    const end = Date.now() + START * 1000;
    const goOn = async () => {
      await this.tap(answers);
      if (!(await this.ask(inPage.asksForReload))) return;
      this.say('reloaded, as the page asks');
      await this.try(this.phone.reload(), 15);
    };
    const isPainted = async () => (await this.try(this.phone.shoot(), 20))?.length > BLANK;
    await this.#until(end, 'the main screen does not stand', () => this.ask(inPage.stands), goOn);
    await this.#until(end, 'the picture is blank', isPainted, goOn);
    await this.#until(end, 'nothing is saved', () => this.#look());
    this.say('the main screen stands');
  }

  async #openDoors() {
    const end = Date.now() + DOORS * 1000;
    const chosen = Object.entries(doors).sort(() => this.random() - 0.5);
    for (const [door, dialog] of chosen.slice(0, MOST_DOORS)) {
      const isOpen = () => this.ask(inPage.where, dialog);
      const open = () => this.tap([...answers, door, ...WAYS_OUT]);
      const close = async (tries) => {
        if (await this.ask(inPage.where, QUESTION)) await this.tap([QUESTION]);
        // a second gesture too early would leave the game
        else if (tries % 4 === 0) await this.ask(inPage.goBack);
      };
      await this.#until(end, `${dialog} does not open`, isOpen, open);
      await this.#until(end, `${dialog} does not close`, async () => !(await isOpen()), close);
    }
  }

  async #count() {
    const now = wealthIn(await this.phone.run(inPage.readSave));
    for (const [what, amount] of Object.entries(wealthIn(this.first)))
      if (!(now[what] >= amount)) throw Error(`lost: ${what}`);
  }

  async play() {
    this.phone = await openPhone(options.browser, (what) => this.say(what));
    let problem = '';
    try {
      await this.#storm();
      await this.#enter();
      await this.#openDoors();
      await this.#count();
    } catch (error) {
      problem = error.message;
      const picture = await this.try(this.phone.shoot(), 20);
      if (picture) writeFileSync(path.join(out, `${this.seed}.png`), picture);
    }
    await this.phone.close();
    const log = [...this.#log].map(([what, at]) => `  ${at} ${what}`);
    return { seed: this.seed, problem, log };
  }
}

rmSync(out, { recursive: true, force: true });
mkdirSync(out, { recursive: true });
const site = await openStormSite();
const results = [];
let next = firstSeed;
const play = async () => {
  while (next < firstSeed + runs) {
    const result = await new Run(next++, site).play();
    results.push(result);
    const { seed, problem, log } = result;
    console.log([`${seed} ${problem ? `FAILED: ${problem}` : 'plays'}`, ...(problem ? log : [])].join('\n'));
    writeFileSync(path.join(out, 'result.json'), `${JSON.stringify(results, null, 1)}\n`);
  }
};
try {
  await Promise.all(Array.from({ length: pages }, play));
} finally {
  await site.close();
}
const failed = results.filter(({ problem }) => problem).length;
console.log(
  `${results.length} storms, ${failed} failed: ${path.relative(root, path.join(out, 'result.json'))}`,
);
process.exit(failed ? 1 : 0);
