/** Where an info message is shown. */
export enum VisualizationType {
  Title = 1,
  Popup = 2,
  TitleAndPopup = 3,
}
