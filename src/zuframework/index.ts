import './utils/engineAdditions';
import { registerComponents } from '#engine/scene/registry';
import { ScleableButton } from './component/ScleableButton';
import { ToggleButton } from './component/ToggleButton';
import { TouchHoldButton } from './component/TouchHoldButton';
import { WebViewController } from './view/WebViewController';

/** Prefabs name them as text. */
registerComponents({ ScleableButton, ToggleButton, TouchHoldButton, WebViewController });
