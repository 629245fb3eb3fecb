/** Tabs of the service-time page when it shows the dashboard. */
export enum TabIndexByName {
  Dashboard = 0,
  Driving = 1,
  Resting = 2,
}

/** Tabs of the service-time page without the dashboard. */
export enum DisabledTabIndexByName {
  Driving = 0,
  Resting = 1,
}

/** Tabs of the eco-reporting page. */
export enum EcoTabIndexByName {
  Score = 0,
  Ranking = 1,
  History = 2,
}

export enum ServiceTimesCard {
  NotAvailable = 0,
  Available = 1,
}

/** Whether a dashboard card shows a driving or a resting time. */
export enum ServiceTimesCardType {
  Driving = 0,
  Resting = 1,
}
