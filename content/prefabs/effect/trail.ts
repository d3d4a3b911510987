/*
 * A single node at the origin that carries the trail's particles.
 */
import { spot } from '../../kit';

export default spot(0, 0, { on: [{ type: 'ParticleSystem', file: 'particle:particle/trail' }] });
