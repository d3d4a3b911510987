import { piece, sticker } from '../../kit';

// the tip of the finger is in the middle
export default piece(0, 0, sticker('hand', 12, 44, 100));
