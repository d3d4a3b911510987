import type { gameIdEnum } from './gameIdEnum';
import type { SmallGameBuilding } from './SmallGameBuilding';

/** The buildings of the town, by their game. Each registers itself. */
export const houses = new Map<gameIdEnum, typeof SmallGameBuilding>();
