/** How the body of a POST is written. */
export enum HttpSendDataType {
  form = 1,
  json = 2,
}
