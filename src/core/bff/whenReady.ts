import { BFFClient } from './BFFClient';

const pause = 100;
const longestWait = 10_000;

/** Resolves when requests can go out. At the start of the app that is a little after the first screen. */
export async function whenReady(): Promise<void> {
  for (let waited = 0; !BFFClient.isBffClientReady() && waited < longestWait; waited += pause) {
    await new Promise((resolve) => setTimeout(resolve, pause));
  }
}
