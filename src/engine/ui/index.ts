/*
 * Importing this module registers the components under their names; they cannot be looked up there
 * before it has run.
 */
import { Canvas } from '../scene/Canvas';
import { registerComponents } from '../scene/registry';
import { EditBox } from './EditBox';
import { Graphics } from './Graphics';
import { Label } from './Label';
import { LabelOutline } from './LabelOutline';
import { Layout } from './Layout';
import { Light } from './Light';
import { Mask } from './Mask';
import './material';
import { ProgressBar } from './ProgressBar';
import { ScrollView } from './ScrollView';
import { Slider } from './Slider';
import { Sprite } from './Sprite';
import { WebView } from './WebView';
import { Widget } from './Widget';

// A new component needs its entry here. The material module is imported for its effect alone: it
// registers the loader for materials.
registerComponents({
  Canvas,
  EditBox,
  Graphics,
  Label,
  LabelOutline,
  Layout,
  Light,
  Mask,
  ProgressBar,
  ScrollView,
  Slider,
  Sprite,
  WebView,
  Widget,
});
