import { setTimeout as wait } from 'node:timers/promises';

/** Languages but the driver's own: each is small, and built when somebody chooses it. */
const isSeldomWanted = (path) => path.startsWith('/src/translations/');

/**
 * Expo builds each part of the app when the browser first asks for it, and whoever tries the app would wait again and
 * again. This asks for them all, one after the other, in the order in which the app needs them.
 */
export async function buildAhead(address) {
  const page = await patiently(address);
  const parts = new Set(
    [...page.matchAll(/<script src="([^"]+)"/g)].map(([, path]) => path.replaceAll('&amp;', '&')),
  );
  for (const part of parts) {
    const code = await patiently(new URL(part, address));
    // How the code names what it loads later: {"432":"/src/navigation/work.bundle?platform=web"}
    for (const [, path] of code.matchAll(/"\d+":"(\/[^"]+\.bundle\?[^"]+)"/g)) {
      if (!isSeldomWanted(path)) parts.add(path);
    }
  }
}

async function patiently(address) {
  for (;;) {
    const answer = await fetch(address).catch(() => undefined);
    if (answer) return answer.text();
    await wait(500);
  }
}
