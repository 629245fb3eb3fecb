import { appendFileSync, readFileSync } from 'node:fs';

/** What happened to a numbered request. "app started" stands without a number. */
export type JournalEvent = 'writing' | 'written' | 'arrived' | 'answered' | 'app started';

/** One file that the app, the server and the test write to, so that it tells the order of what they did. */
const path = process.env.QUEUE_JOURNAL ?? '';

export function note(event: JournalEvent, id = 0): void {
  appendFileSync(path, `${event}:${id}\n`);
}

export function readJournal(file = path): { event: JournalEvent; id: number }[] {
  const lines = readFileSync(file, 'utf8').trim().split('\n');
  return lines.map((line) => {
    const [event, id] = line.split(':');
    return { event: event as JournalEvent, id: Number(id) };
  });
}
