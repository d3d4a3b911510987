import { box, type Frame, frame, piece, spot } from '../../kit';

const MOST_PAGES = 12;

/** A dot for each page, centred on its place, as the one for the current page is wider. */
const dots = (name: string, look: Frame, width: number) =>
  spot(
    160,
    10,
    { name },
    Array.from({ length: MOST_PAGES }, () => box(150, 0, 20, 20, {}, frame(look, 160 - width / 2, 0))),
  );

export default piece(320, 20, dots('CC_nodeBgs', 'page-off', 20), dots('CC_nodeFills', 'page-on', 28));
