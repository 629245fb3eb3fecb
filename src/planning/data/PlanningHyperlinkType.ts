export enum PlanningHyperlinkType {
  Website = 0,
  Download = 1,
  PhoneNumber = 2,
}
