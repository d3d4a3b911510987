import type { Component } from '#engine/scene/Component';
import { Node } from '#engine/scene/Node';
import { EditBox } from '#engine/ui/EditBox';
import { Graphics } from '#engine/ui/Graphics';
import { Label } from '#engine/ui/Label';
import { ProgressBar } from '#engine/ui/ProgressBar';
import { ScrollView } from '#engine/ui/ScrollView';
import { Slider } from '#engine/ui/Slider';
import { Sprite } from '#engine/ui/Sprite';
import { ScleableButton } from '../component/ScleableButton';
import { ToggleButton } from '../component/ToggleButton';

/** What a prefab node is bound as: the node itself or one of its components. */
export type BindingType = typeof Node | (new () => Component);

/** What a view says where a node's name doesn't: its type (then nobody hears its touches), the handler, or both. */
export type Binding = BindingType | string | readonly [type: BindingType, handler?: string];
export type BindingConfig = Readonly<Record<string, Binding>>;

/** CC_labelTitle is bound as a Label. What begins with none of these is bound as the node itself. */
const KINDS = {
  button: ScleableButton,
  editbox: EditBox,
  graphics: Graphics,
  label: Label,
  progress: ProgressBar,
  scroll: ScrollView,
  slider: Slider,
  sprite: Sprite,
  toggle: ToggleButton,
};
type Kinds = typeof KINDS;
type KindOf<Name> = { [K in keyof Kinds]: Name extends `CC_${K}${string}` ? K : never }[keyof Kinds];

/** What a node of that name is bound as. */
export type BoundByName<Name> = [KindOf<Name>] extends [never] ? Node : InstanceType<Kinds[KindOf<Name>]>;
/** CC_labelTitle is bound to the field `labelTitle`. */
export type FieldName<Name> = Name extends `${string}_${infer Field}` ? Field : Name;

interface Rule {
  field: string;
  type: BindingType;
  /** The method that hears its touches, if the view has it. */
  handler?: string;
}

const KIND = new RegExp(`^CC_(${Object.keys(KINDS).join('|')})`);
const fieldOf = (name: string): string => name.slice(name.indexOf('_') + 1);

/** CC_buttonSign is a ScleableButton that `onTouchButtonSign` hears. */
const ruleByName = (name: string): Rule | null => {
  if (!/^CC_\w+$/.test(name)) return null;
  const kind = KIND.exec(name)?.[1] as keyof Kinds | undefined;
  const field = fieldOf(name);
  return {
    field,
    type: kind ? KINDS[kind] : Node,
    handler: `onTouch${field[0]!.toUpperCase()}${field.slice(1)}`,
  };
};

/** Rules are kept, as the same names come again with every view. */
const rules = new Map<string, Rule | null>();
const usualRule = (name: string): Rule | null => {
  let rule = rules.get(name);
  if (rule === undefined) rules.set(name, (rule = ruleByName(name)));
  return rule;
};

const ownRule = (name: string, own: Binding): Rule => {
  if (typeof own === 'string') return { ...usualRule(name)!, handler: own };
  const [type, handler] = typeof own === 'function' ? [own] : own;
  return { field: fieldOf(name), type, handler };
};

interface Touchable {
  registerOnTouchCallback?(fn: (event: unknown) => void): void;
}

/** Gives a view its fields and touch handlers, from the names in its prefab and what `config` says otherwise. */
export const bindPrefab = (view: object, instance: Node, config: BindingConfig): void => {
  const fields = view as Record<string, unknown>;
  const bound = new Set<string>();
  for (const node of [instance, ...instance.descendants()]) {
    const { name } = node;
    const rule = config[name] ? ownRule(name, config[name]) : usualRule(name);
    if (!rule || bound.has(name)) continue;
    bound.add(name);
    if (rule.type === Node) {
      fields[rule.field] = node;
      continue;
    }
    const Type = rule.type as new () => Component;
    const component = node.getComponent(Type) ?? node.addComponent(Type);
    const method = rule.handler ? fields[rule.handler] : undefined;
    if (typeof method === 'function') {
      (component as Touchable).registerOnTouchCallback?.((event) => method.call(view, event));
    }
    fields[rule.field] = component;
  }
};
