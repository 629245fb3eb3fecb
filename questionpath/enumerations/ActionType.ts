/** What a menu item starts: an activity of the day or a registration beside it. */
export enum ActionType {
  Activity = 2,
  Registration = 3,
}
