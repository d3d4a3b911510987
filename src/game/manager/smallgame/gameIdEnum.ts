/** The small games, with their ids in `game_store_show_db`. */
export enum gameIdEnum {
  gourd = 1,
  box = 2,
}
