import type { AppProcess } from '../device/AppProcess';
import type { Device } from '../device/Device';
import { lenient } from './lenient';
import { SharedObject } from './sharedObjects';

interface RequestSettings {
  method: string;
  headers: [string, string][];
}

/** The native side of `fetch` on the phones. */
export function fetchModule(app: AppProcess, device: Device) {
  const answers = new WeakMap<object, { response: Response; content: Uint8Array }>();

  class NativeResponse extends SharedObject {
    get status() {
      return answers.get(this)?.response.status;
    }
    get statusText() {
      return answers.get(this)?.response.statusText;
    }
    get url() {
      return answers.get(this)?.response.url;
    }
    get _rawHeaders() {
      return [...(answers.get(this)?.response.headers ?? [])];
    }
    async text() {
      return new TextDecoder().decode(answers.get(this)?.content);
    }
    async arrayBuffer() {
      return answers.get(this)?.content.buffer;
    }
  }

  class NativeRequest extends SharedObject {
    private readonly cancelled = new AbortController();

    constructor(private readonly answer: NativeResponse) {
      super();
    }
    start(url: string, { method, headers }: RequestSettings, body: Uint8Array<ArrayBuffer> | null) {
      // Android throws an error for these headers, unlike a browser.
      for (const [name, value] of headers) {
        if (typeof value !== 'string' || /[^\t -~]/.test(value))
          app.reportFault(`Header refused: ${name}: ${value}`);
      }
      const sent = new Headers(headers);
      // The cache of an iPhone outlasts a sign-out.
      if (method === 'GET' && sent.has('authorization') && sent.get('cache-control') !== 'no-store')
        app.reportFault(`What the driver alone may see stays in the cache: ${url}`);
      const signal = AbortSignal.any([app.ended, this.cancelled.signal, device.connections.signal]);
      // The real-time client always has an open request.
      const isEndless = url.includes('/v2/subscribe/');
      return app.later(
        async () => {
          const response = await fetch(device.reach(url), { method, headers, body, signal });
          answers.set(this.answer, { response, content: app.bytes(await response.bytes()) });
        },
        { isEndless },
      );
    }
    cancel() {
      this.cancelled.abort();
    }
  }

  return { NativeRequest, NativeResponse };
}

export function webSocketModule(
  app: AppProcess,
  device: Device,
  emit: (name: string, event: object) => void,
) {
  const sockets = new Map<number, WebSocket>();
  app.ended.addEventListener('abort', () => {
    for (const socket of sockets.values()) socket.close();
  });
  return lenient({
    connect(url: string, _protocols: unknown, _options: unknown, id: number) {
      if (!device.hasNetwork)
        return app.after(0, () => emit('websocketFailed', { id, message: 'No network' }));
      const socket = new WebSocket(device.reach(url));
      socket.onopen = () => emit('websocketOpen', { id, protocol: '' });
      socket.onmessage = ({ data }) => emit('websocketMessage', { id, type: 'text', data });
      socket.onclose = ({ code, reason }) => emit('websocketClosed', { id, code, reason });
      device.connections.signal.addEventListener('abort', () => socket.close());
      sockets.set(id, socket);
    },
    send: (text: string, id: number) => sockets.get(id)?.send(text),
    close: (_code: number, _reason: string, id: number) => sockets.get(id)?.close(),
  });
}
