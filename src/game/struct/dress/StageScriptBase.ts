/** Behaviour of a stage; the dressing room and the result call its hooks. */
export class StageScriptBase {}
