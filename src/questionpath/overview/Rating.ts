/** What the customer thinks of the driver's work. */
export enum Rating {
  None = -1,
  Bad = 1,
  Neutral = 2,
  Good = 3,
}
