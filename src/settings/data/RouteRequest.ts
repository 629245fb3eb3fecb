/** Longitude first. */
export type RoutePoint = [longitude: number, latitude: number];

/** Asks for the best way from one place to another. */
export interface RouteRequest {
  source: { heading: number; coordinate: RoutePoint };
  destination: { coordinate: RoutePoint };
  optimize: string;
  profile: string;
}

export interface RouteAnswer {
  path: RoutePoint[];
}
