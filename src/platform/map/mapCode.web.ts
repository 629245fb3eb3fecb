import type { Size } from './camera';
import type { CanvasComponent } from './mapCode';

/** Milliseconds in which the first screens have the network and the processor to themselves. */
const timeOfTheStart = 3000;
const pauseAfterFailure = 10_000;

export const sizeBeforeLayout: Size | undefined = undefined;

let loaded: CanvasComponent | undefined;
let loading: Promise<CanvasComponent> | undefined;

export const loadedMapCanvas = (): CanvasComponent | undefined => loaded;

export function loadMapCanvas(): Promise<CanvasComponent> {
  loading ??= load().catch((error) => {
    loading = undefined;
    throw error;
  });
  return loading;
}

/** Also keeps the worker and the style sheet of the library in memory. metro.config.js puts them beside the page. */
async function load(): Promise<CanvasComponent> {
  const [worker, sheet] = await Promise.all([download('/map/worker.js'), download('/map/look.css')]);
  const { MapCanvas, provideWorker } = await import('./MapCanvas.web');
  provideWorker(URL.createObjectURL(new Blob([worker], { type: 'text/javascript' })));
  document.head.append(Object.assign(document.createElement('style'), { textContent: sheet }));
  loaded = MapCanvas;
  return MapCanvas;
}

async function download(path: string): Promise<string> {
  const response = await fetch(path, { priority: 'low' });
  if (!response.ok) throw new Error(`${path} answered ${response.status}`);
  return response.text();
}

export function loadMapWhenIdle(): () => void {
  // Safari has no `requestIdleCallback`.
  const whenIdle = globalThis.requestIdleCallback ?? setTimeout;
  let isWanted = true;
  let timer: ReturnType<typeof setTimeout>;
  const tryAfter = (pause: number) => {
    const tryNow = () => isWanted && loadMapCanvas().catch(() => tryAfter(pauseAfterFailure));
    timer = setTimeout(() => whenIdle(tryNow), pause);
  };
  tryAfter(timeOfTheStart);
  return () => {
    isWanted = false;
    clearTimeout(timer);
  };
}
