import type { Component } from './Component';

type AnyComponent = (new () => Component) & { readonly name: string };

const classes = new Map<string, AnyComponent>();

/** Prefabs name components as text. */
export const registerComponents = (list: Record<string, AnyComponent>): void => {
  for (const [name, type] of Object.entries(list)) classes.set(name, type);
};

export const componentClass = (name: string): AnyComponent => {
  const found = classes.get(name);
  if (!found) throw new Error(`there is no component "${name}"`);
  return found;
};

/** Whether prefabs may name the component. All others have been attached by code, for its own purposes. */
export const isRegistered = (component: Component): boolean =>
  [...classes.values()].includes(component.constructor as AnyComponent);
