// A backend that often fails, in a process of its own, so that it can end in the middle of an answer.
import { createServer } from 'node:http';
import { setTimeout as wait } from 'node:timers/promises';
import { note } from './queueJournal';

let count = 0;
/** A request only fails once in a row, because after several failures the queue lets others pass it. */
let lastFailed: string | undefined;
createServer(async (request, response) => {
  count += 1;
  process.send?.(count);
  const mood = Math.random();
  if (mood < 0.03) {
    request.socket.destroy();
    return;
  }
  let body = '';
  for await (const chunk of request) body += chunk;
  if (mood < 0.08 && body !== lastFailed) {
    if (request.url !== '/status') lastFailed = body;
    response.writeHead(mood < 0.05 ? 502 : 503).end();
    return;
  }
  if (request.url !== '/status') note('arrived', JSON.parse(body).id);
  if (mood < 0.11) {
    request.socket.destroy();
    return;
  }
  if (mood < 0.2) await wait(20 * Math.random());
  response.writeHead(200).end('{}');
}).listen(Number(process.env.QUEUE_PORT), '127.0.0.1');
