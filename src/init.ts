import { mgrCfg } from './game/manager/core/mgrCfg';
import { fillPorts } from './game/ports';
import { processors } from './game/processors';
import { registerClasses } from './game/registerClasses';
import './zuframework';
import type { Manager } from './zuframework/manager/Manager';

/** The managers of all features, but for two that only offer functions and need no start. */
const files = import.meta.glob<Record<string, typeof Manager>>(
  ['./game/manager/*/mgr*.ts', '!./game/manager/*/*.test.ts', '!./game/manager/*/mgr{Pvp,Shader}.ts'],
  { eager: true },
);

/** The start-up list, in the order of their places. */
const managers = (): (typeof Manager)[] =>
  Object.entries(files)
    .map(([path, file]) => file[path.slice(path.lastIndexOf('/') + 1, -'.ts'.length)]!)
    .sort((a, b) => a.place - b.place);

/** Runs once, before there is a scene. */
export const init = (): void => {
  fillPorts();
  mgrCfg.processors = processors();
  registerClasses();
  for (const manager of managers()) manager.init();
};
