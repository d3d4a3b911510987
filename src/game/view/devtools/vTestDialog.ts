import type { TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { DialogBase } from '#zuframework/view/DialogBase';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';

/** What a file in `tests` exports: things to try by hand, by the text of their button. */
export interface TestGroup {
  title: string;
  tests: Record<string, () => void>;
}

const files = import.meta.glob<{ default?: TestGroup }>(['./tests/*.ts', '!./tests/*.test.ts'], {
  eager: true,
});
// some files hold only what the others share
const groups = Object.values(files).flatMap((file) => file.default ?? []);

const HEADING_HEIGHT = 56;
const BUTTON_HEIGHT = 80;

class TestHeading extends withPrefab(ViewBase, '_devtest/vTestHeading') {
  declare context: Context & { title: string };

  override onResourceLoaded(): void {
    this.labelHeading.string = this.context.title;
  }
}

class TestButton extends withPrefab(ViewBase, '_devtest/vTestButton') {
  declare context: Context & { label: string; run: () => void };

  override onResourceLoaded(): void {
    this.labelRun.string = this.context.label;
  }

  onTouchButtonRun(event: TouchLike): void {
    if (event.isClick()) this.context.run();
  }
}

/** Buttons to try things by hand. Each feature adds a file of its own to `tests`. */
export class vTestDialog extends withPrefab(DialogBase, '_devtest/vTestDialog') {
  declare context: Context & { groups?: TestGroup[] };

  override onResourceLoaded(): void {
    let height = 0;
    const add = (row: ViewBase, rowHeight: number) => {
      row.setPosition(this.nodeTests.width / 2, -(height + rowHeight / 2));
      this.nodeTests.addChild(row);
      height += rowHeight;
    };
    for (const { title, tests } of this.getGroups()) {
      add(TestHeading.with({ title }), HEADING_HEIGHT);
      for (const [label, run] of Object.entries(tests)) add(TestButton.with({ label, run }), BUTTON_HEIGHT);
    }
    this.nodeTests.height = height;
  }

  /** The groups of all files, unless the context brings its own. */
  getGroups(): TestGroup[] {
    return this.context.groups ?? groups;
  }
}
