/** The small games; also the rows of `game_store_show_db`. */
export enum gameIdEnum {
  gourd = 1,
  box = 2,
}
