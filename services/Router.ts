import type { IncomingHttpHeaders, IncomingMessage } from 'node:http';
import type { Duplex } from 'node:stream';

export interface ServiceRequest {
  method: string;
  /** The path without the query. */
  path: string;
  query: URLSearchParams;
  /** The parts of the path that the route marks with a colon. */
  parameters: Record<string, string>;
  headers: IncomingHttpHeaders;
  /** The parsed JSON, or the text if it is not JSON. Undefined without a body. */
  body: unknown;
  /** The raw body, for an upload. */
  bytes: Buffer;
  /** Aborted when the client no longer waits for the answer. */
  closed: AbortSignal;
}

export interface ServiceAnswer {
  /** 200 by default. */
  status?: number;
  /** Sent as JSON. Without it the answer has no body. */
  body?: unknown;
  /** Sent instead of `body`. */
  file?: { type: string; bytes: Uint8Array };
}

export type ServiceHandler = (request: ServiceRequest) => ServiceAnswer | Promise<ServiceAnswer>;

export type UpgradeHandler = (message: IncomingMessage, socket: Duplex, head: Buffer) => void;

interface Route {
  method: string;
  pattern: RegExp;
  handler: ServiceHandler;
}

/** Finds the handler of a request. A path can have parameters: "/v3/trips/:tripId". */
export class Router {
  private readonly routes: Route[] = [];
  /** The handlers of web sockets by path. */
  readonly upgrades = new Map<string, UpgradeHandler>();

  on(method: string, path: string, handler: ServiceHandler): void {
    const source = path.replace(/[.+*?^$()[\]{}|\\]/g, '\\$&').replace(/:(\w+)/g, '(?<$1>[^/]+)');
    this.routes.push({ method, pattern: new RegExp(`^${source}$`), handler });
  }

  async answer(request: ServiceRequest): Promise<ServiceAnswer> {
    for (const { method, pattern, handler } of this.routes) {
      const match = method === request.method ? pattern.exec(request.path) : null;
      if (!match) continue;
      const parameters = Object.fromEntries(
        Object.entries(match.groups ?? {}).map(([name, text]) => [name, decodeURIComponent(text)]),
      );
      return handler({ ...request, parameters });
    }
    return refusal(404, `Nothing answers ${request.method} ${request.path}`);
  }
}

/** A refusal in the format that the app reads. */
export function refusal(status: number, message: string, field?: string): ServiceAnswer {
  return { status, body: { message, errors: [{ message, field, type: 'invalid' }] } };
}

/** The fields of a request's body, sent as JSON or as a form. */
export function fieldsOf(body: unknown): Record<string, unknown> {
  if (typeof body === 'string') return Object.fromEntries(new URLSearchParams(body));
  return typeof body === 'object' && body !== null ? (body as Record<string, unknown>) : {};
}
