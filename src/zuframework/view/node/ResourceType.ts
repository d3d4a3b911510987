/** What a table's id names. */
export enum ResourceType {
  SPRITE = 1,
  SPINE = 2,
  PARTICLE = 3,
  ANINODE = 4,
}
