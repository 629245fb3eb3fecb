import { createServer, type IncomingMessage } from 'node:http';
import type { AddressInfo } from 'node:net';
import { isStatusOk, responseError } from '../HttpResponse';

export interface ArrivedRequest {
  method: string;
  path: string;
  headers: IncomingMessage['headers'];
  body: string;
}

/** An answer that does not come from the backend, but from a gateway or proxy before it. */
export interface ForeignAnswer {
  status: number;
  text?: string;
  headers?: Record<string, string>;
}

/**
 * An answer of the backend, as a status or a status with a body, or of another server. Undefined closes the connection.
 */
export type BackendAnswer = number | [status: number, json: unknown] | ForeignAnswer | undefined;

/** A backend with its own port, whose answers the test decides on. */
export async function startBackend() {
  const backend = {
    address: '',
    arrived: [] as ArrivedRequest[],
    answer: (_request: ArrivedRequest): BackendAnswer | Promise<BackendAnswer> => 200,
    /** The paths of the requests in their order. */
    paths: () => backend.arrived.map(({ path }) => path),
    stop: () => {
      server.closeAllConnections();
      return new Promise((resolve) => server.close(resolve));
    },
  };
  const server = createServer(async (incoming, outgoing) => {
    let body = '';
    for await (const chunk of incoming) body += chunk;
    const { method = '', url: path = '', headers } = incoming;
    const request = { method, path, headers, body };
    backend.arrived.push(request);
    const answer = await backend.answer(request);
    if (answer === undefined) {
      incoming.socket.destroy();
      return;
    }
    const { status, text, headers: sent } = isForeign(answer) ? answer : inBackendsForm(answer);
    outgoing.writeHead(status, sent).end(text);
  });
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  backend.address = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
  return backend;
}

export type Backend = Awaited<ReturnType<typeof startBackend>>;

const isForeign = (answer: object | number): answer is ForeignAnswer =>
  typeof answer === 'object' && !Array.isArray(answer);

/** The backend gives a reason for each refusal. */
function inBackendsForm(answer: number | [status: number, json: unknown]): ForeignAnswer {
  const [status, json] = typeof answer === 'number' ? [answer] : answer;
  const body = json ?? (isStatusOk(status) ? undefined : responseError('Refused'));
  return { status, text: body === undefined ? undefined : JSON.stringify(body) };
}
