/*
 * A single node at the origin that plays the gugu model.
 */
import { spot } from '../../kit';

export default spot(0, 0, { on: [{ type: 'ModelPlayer', model: 'model:model/gugu' }] });
