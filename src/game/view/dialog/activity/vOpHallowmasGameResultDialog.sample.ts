/**
 * Supplies a result context with two hearts left.
 */
export default () => ({ remainHeart: 2 });
