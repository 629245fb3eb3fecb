import { createServer, type IncomingMessage } from 'node:http';
import type { AddressInfo } from 'node:net';
import { isStatusOk, responseError } from '../HttpResponse';

export interface ArrivedRequest {
  method: string;
  path: string;
  headers: IncomingMessage['headers'];
  body: string;
}

/** The answer of somebody who stands before the backend. */
export interface ForeignAnswer {
  status: number;
  text?: string;
  headers?: Record<string, string>;
}

/**
 * What the backend itself says: a status, or a status with a body. Or the answer of somebody else, or nothing: the
 * connection breaks off.
 */
export type BackendAnswer = number | [status: number, json: unknown] | ForeignAnswer | undefined;

/** A backend on a port of its own, which answers as the test says. */
export async function startBackend() {
  const backend = {
    address: '',
    arrived: [] as ArrivedRequest[],
    answer: (_request: ArrivedRequest): BackendAnswer | Promise<BackendAnswer> => 200,
    /** In order of arrival. */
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

/** The backend gives a reason with each refusal. */
function inBackendsForm(answer: number | [status: number, json: unknown]): ForeignAnswer {
  const [status, json] = typeof answer === 'number' ? [answer] : answer;
  const body = json ?? (isStatusOk(status) ? undefined : responseError('Refused'));
  return { status, text: body === undefined ? undefined : JSON.stringify(body) };
}
