/*
 * A welfare offer with two buttons of the same size at the same place: one for a game with its
 * reward, and one for a video. The video button starts hidden and comes later, so once shown it
 * covers the other. The veil with the tick belongs to the game button and disappears with it.
 */
import { blank, box, frame, icon, piece, row, spot, sticker, tap, text, within } from '../../kit';

/**
 * The name ends in a space, unlike the file's name, so code that looks it up needs the space too.
 */
export const prefabName = 'vWelfareItem ';

export default piece(
  100,
  120,
  tap(
    box(0, 0, 100, 120),
    { name: 'CC_buttonGame' },
    frame('card', 0, 0, 100, 120),
    within(10, 9, 80, 74, {}, blank(10, 6, 80, 80, { name: 'CC_spriteIcon' })),
    spot(
      50,
      97,
      { name: 'CC_nodeReward' },
      frame('pill-dark', 8, 82, 84, 30),
      row(
        12,
        82,
        76,
        30,
        { gap: 1 },
        icon('gem', 0, 97, 24, { name: 'CC_spriteReward' }),
        text('×10', 0, 97, 'badge', { name: 'CC_labelReward', size: 19 }),
      ),
    ),
    box(
      0,
      0,
      100,
      120,
      { name: 'CC_nodeReceived', hidden: true },
      frame('card', 0, 0, 100, 120, { a: 0.55 }),
      icon('tick', 50, 50, 46),
    ),
  ),
  tap(
    box(0, 0, 100, 120),
    { name: 'CC_buttonVideo', hidden: true },
    frame('card-on', 0, 0, 100, 120),
    frame('glow-rose', -2, -8, 104, 92, { a: 0.9 }),
    sticker('gem', 50, 36, 50),
    text('×50', 50, 70, 'number', { size: 20 }),
    frame('tag-video', 7, 78, 86, 36),
    icon('video', 25, 94, 22, { name: 'CC_nodeAdFlag' }),
    text('免费', 55, 94, 'badge', { size: 19, line: '#0E7D60', lineWidth: 3 }),
  ),
);
