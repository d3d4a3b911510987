import { frame, piece, text } from '../../kit';

// the background's width without text; code adds that of the text
export default piece(
  44,
  70,
  frame('toast', 0, 0, 44, 70, { name: 'CC_nodeBg', a: 0 }),
  text('', 22, 35, 'body', { name: 'CC_labelContent', fill: '#FFFFFF' }),
);
