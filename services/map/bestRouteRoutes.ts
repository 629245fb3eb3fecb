/*
 * Answers a request for a route with a made-up path of 61 points, computed from the two
 * coordinates alone. A start or end that isn't a pair of finite numbers gets a 400.
 */
import { type Router, refusal } from '../Router';
import { withToken } from '../withToken';

type Point = [longitude: number, latitude: number];

const steps = 60;

/** The route between two places. It winds around the straight line, because there are no roads here. */
export function addBestRouteRoutes(router: Router): void {
  router.on(
    'POST',
    '/v2/api/tolmar/getRoute',
    withToken(({ body }) => {
      const { source, destination } = (body ?? {}) as Record<string, { coordinate?: unknown } | undefined>;
      const [from, to] = [source?.coordinate, destination?.coordinate];
      if (!isPoint(from) || !isPoint(to))
        return refusal(400, 'A route needs a start and an end', 'coordinate');
      return { body: { path: windingPath(from, to) } };
    }),
  );
}

function isPoint(value: unknown): value is Point {
  return Array.isArray(value) && value.length === 2 && value.every(Number.isFinite);
}

function windingPath([x, y]: Point, to: Point): Point[] {
  const [east, north] = [to[0] - x, to[1] - y];
  const path = Array.from({ length: steps }, (_, step): Point => {
    const share = step / steps;
    // A share of the distance, applied at right angles to it. From [0, 0] to [10, 0], step 15 has
    // share 0.25 and aside 0.0906, which gives [2.5, 0.906]. At share 0 it is 0, so the path
    // begins exactly at the start.
    const aside = 0.08 * Math.sin(share * 2 * Math.PI) + 0.015 * Math.sin(share * 11 * Math.PI);
    return [x + east * share - north * aside, y + north * share + east * aside];
  });
  return [...path, to];
}
