/** What a look-up of an action goes by. */
export enum ActionIdType {
  ACTION = 0,
  ACTIONGROUP = 1,
}
