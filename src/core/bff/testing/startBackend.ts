import { createServer, type IncomingMessage } from 'node:http';
import type { AddressInfo } from 'node:net';

export interface ArrivedRequest {
  method: string;
  path: string;
  headers: IncomingMessage['headers'];
  body: string;
}

/** A status, a status with a body, or nothing: the connection breaks off. */
export type BackendAnswer = number | [status: number, json: unknown] | undefined;

/** A backend on a port of its own, which answers as the test says. */
export async function startBackend() {
  const backend = {
    address: '',
    arrived: [] as ArrivedRequest[],
    answer: (_request: ArrivedRequest): BackendAnswer | Promise<BackendAnswer> => 200,
    /** Paths without `/status` probes, in order of arrival. */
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
    const [status, json] = typeof answer === 'number' ? [answer] : answer;
    outgoing.writeHead(status).end(json === undefined ? undefined : JSON.stringify(json));
  });
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  backend.address = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
  return backend;
}

export type Backend = Awaited<ReturnType<typeof startBackend>>;
