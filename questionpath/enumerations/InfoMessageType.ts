/** How serious an info message is. */
export enum InfoMessageType {
  Info = 1,
  Warning = 2,
  Critical = 3,
}
