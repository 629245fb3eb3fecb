import { appendFileSync, readFileSync } from 'node:fs';

/** What happens to a numbered request. "app started" has no number. */
export type JournalEvent = 'writing' | 'written' | 'arrived' | 'answered' | 'app started';

/** The app, the server and the test all write to this file, so it has the order of their events. */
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
