/** The doll's height at scale 1. */
export const DOLL_HEIGHT = 900;
/** The height at which code draws the doll on the main screen and in the album. */
export const DRAWN_HEIGHT = 0.93 * DOLL_HEIGHT;
/** The scale of the doll for which the pictures of the stages are painted. */
export const STAGE_DOLL_SCALE = 720 / DOLL_HEIGHT;
