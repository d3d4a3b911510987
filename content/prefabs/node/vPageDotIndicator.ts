import { type Frame, frame, piece, spot } from '../../kit';

const MOST_PAGES = 12;

const dots = (name: string, look: Frame) =>
  spot(
    160,
    10,
    { name },
    Array.from({ length: MOST_PAGES }, () => frame(look, 150, 0, 20, 20)),
  );

export default piece(320, 20, dots('CC_nodeBgs', 'page-off'), dots('CC_nodeFills', 'page-on'));
