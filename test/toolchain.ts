/**
 * Builds a small class pair and reports how its fields, static list and names look at run time.
 * The base constructor runs before the subclass fields are set, so the subclass label wins, and
 * the two `#place` fields stay apart as 2 and 'own'.
 */
class Base {
  label = 'base';
  #place = 1;

  constructor() {
    this.label = 'set by the base constructor';
    this.#place = 2;
  }

  get place(): number {
    return this.#place;
  }
}

class View extends Base {
  static waits = ['fillByItemId'];
  override label = 'set by the subclass';
  /**
   * Only a type: it makes no field, whereas `mask` becomes an own key although it is undefined.
   */
  declare context: unknown;
  mask: unknown;
  #place = 'own';

  get both(): string {
    return `${this.place} ${this.#place}`;
  }

  fillByItemId(): void {}
}

/** What views rely on; the bundler must leave all of it as the language has it. */
export const seen = () => {
  const view = new View();
  return {
    label: view.label,
    places: view.both,
    ownFields: Object.keys(view),
    waits: View.waits,
    names: [View.name, View.prototype.fillByItemId.name],
  };
};

export const expected: ReturnType<typeof seen> = {
  label: 'set by the subclass',
  places: '2 own',
  ownFields: ['label', 'mask'],
  waits: ['fillByItemId'],
  names: ['View', 'fillByItemId'],
};
