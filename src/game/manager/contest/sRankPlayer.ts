/** Somebody on the rank server's list. */
export class sRankPlayer {
  constructor(
    readonly uid: string,
    readonly rank: number,
    readonly score: number,
    readonly name: string,
    /** The outfit as text. */
    readonly data: string,
    readonly params: Record<string, unknown> = {},
  ) {}
}
