/** The remote parameters, as the SDK keeps them. */
export class ZuCopManager {
  localCop: Record<string, string> = {};
  serverCop: Record<string, unknown> = {};
  cop: Record<string, unknown> = {};
  simulateCityId: number | string = '';

  init(): void {}
  /** Asks the parameter server; `bRetry` for attempts that nobody waits for. */
  requestServerCop(_bRetry = false): void {}
  setSimulateCityId(id: number | string): void {
    this.simulateCityId = id;
  }
}
