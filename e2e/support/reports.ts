import type { RunningServices } from '../../services/startServices';

interface Report {
  url: string;
  body: unknown;
}

/** What the office was told of the driver's work, in the order in which it came. */
export const reportsOf = ({ switches }: RunningServices): Report[] =>
  switches.arrived
    .filter(({ url, answered }) => url.startsWith('/v1/actions') && answered)
    .map(({ url, body }) => ({ url, body }));
