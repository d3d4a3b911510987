import type { Door } from '../Door';

/** `PresentBox` decides when it shows and has a dot. */
export default {
  icon: '2d/sticker/gift-box',
  text: '百宝盒',
  place: 'left',
  order: 0,
  bQuiet: true,
  open: (hud) => hud.presentBox.open(),
} satisfies Door;
