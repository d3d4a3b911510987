import { delay, ease, fadeIn, fadeOut, moveBy, parallel, removeSelf, scaleTo, sequence } from '../../../../engine/action';
import type { Color, Point } from '../../../../engine/math';
import type { Node } from '../../../../engine/scene/Node';
import { Label } from '../../../../engine/ui/Label';
import { LabelOutline } from '../../../../engine/ui/LabelOutline';
import { type BindingConfig, bindNode } from '../../../../zuframework/view/binding';
import { ViewBase } from '../../../../zuframework/view/ViewBase';
import { mgrDirector } from '../../../manager/core/mgrDirector';
import { mgrTip } from '../../../manager/core/mgrTip';
