/*
 * Fills a scrolling list with a button for each test scene and warps to the one that is tapped. A
 * copy of this dialog's back button goes along: it is put on the canvas rather than in the scene,
 * so the scenes need no way back of their own. Tapping it removes it and opens this dialog again.
 */
import { copyNode } from '#engine/scene/copy';
import { Label } from '#engine/ui/Label';
import { Widget } from '#engine/ui/Widget';
import type { ResolutionRange } from '#game/Const';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import type { DialogName } from '#game/registry';
import { ScleableButton } from '#zuframework/component/ScleableButton';
import type { TouchLike } from '#zuframework/utils/Tools';
import { DialogBase } from '#zuframework/view/DialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';
import { keepSizeUntilHome } from './scenes/sceneSize';

interface Entry {
  label: string;
  view: DialogName;
  /**
   * Left out, the size in force is kept, which may be that of a scene visited earlier.
   */
  resolutionRange?: ResolutionRange;
}

/**
 * Equal limits leave one possible size, 2048 by 768.
 */
const WIDE: ResolutionRange = { minWidth: 2048, maxWidth: 2048, minHeight: 768, maxHeight: 768 };

const ENTRIES: Entry[] = [
  { label: 'AnimNode', view: 'TestAnimNode' },
  { label: 'Avatar', view: 'TestAvatar' },
  { label: 'Editor', view: 'TestEditor', resolutionRange: WIDE },
  { label: 'Particle', view: 'TestParticle', resolutionRange: WIDE },
  { label: 'Sound', view: 'TestSound' },
  { label: 'Spine', view: 'TestSpine', resolutionRange: WIDE },
  { label: 'PdTest', view: 'TestPd' },
  { label: 'Plot', view: 'TestPlot' },
];

/** Above every dialog, and above what covers a warp. */
const TOP_ORDER = 99999;
const BACK = 'buttonBackToTests';
const MARGIN = 14;

/** The way to the test scenes. Over each of them floats a button that leads back here. */
export class vDevTestDialog extends withPrefab(DialogBase, 'dialog/vDevTestDialog') {
  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillCanvas();
    this.buildUi();
  }

  buildUi(): void {
    for (const entry of ENTRIES) {
      const item = copyNode(this.nodeButtonItemTemplate);
      // Named after its view, so that a button can be found by the scene it opens.
      item.name = entry.view;
      item.getChildByName('Label')!.getComponent(Label)!.string = entry.label;
      item
        .getComponent(ScleableButton)!
        .registerOnTouchCallback((event) => this.onTouchButtonItem(event, entry));
      this.nodeScrollViewContent.addChild(item);
    }
    // Hidden after the loop, so that the copies are taken from a visible template.
    this.nodeButtonItemTemplate.active = false;
  }

  onTouchButtonBack(event: TouchLike): void {
    // Going home also ends a size kept for the scenes.
    if (event.isClick()) mgrDirector.goHome();
  }

  onTouchButtonItem(event: TouchLike, { view, resolutionRange }: Entry): void {
    if (!event.isClick()) return;
    // Set before the warp, so that the scene is laid out in its size from the start.
    if (resolutionRange) keepSizeUntilHome(resolutionRange);
    // Copied while this dialog still exists, as the warp replaces it.
    const back = copyNode(this.buttonBack.node);
    mgrDirector.warpDialogWithEffect(view);
    back.addComponent(Widget, (widget) => {
      widget.left = widget.top = MARGIN;
    });
    back.getComponent(ScleableButton)!.registerOnTouchCallback((touch) => {
      if (!touch.isClick()) return;
      back.destroy();
      mgrDirector.warpDialogWithEffect('vDevTestDialog');
    });
    const canvas = mgrDirector.getRunningSceneCanvas();
    // an older one may still float here: only a tap removes it
    canvas.getChildByName(BACK)?.destroy();
    // The name lets the next tap on an entry find this button and remove it.
    canvas.addChild(back, TOP_ORDER, BACK);
  }
}
