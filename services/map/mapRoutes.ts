import { type Router, refusal } from '../Router';
import { isLook, mapStyle } from './mapStyle';

/** A base map of Europe that needs no internet. Without `hasTiles` the style shows only land. */
export function addMapRoutes(router: Router, hasTiles: boolean): void {
  router.on('GET', '/map/styles/:look', ({ parameters: { look }, headers }) => {
    if (!isLook(look)) return refusal(404, 'There is no such style');
    return { body: mapStyle(look, hasTiles ? `http://${headers.host}/map/{z}/{x}/{y}.pbf` : undefined) };
  });
  router.on('GET', '/map/:z/:x/:y.pbf', async ({ parameters: { z, x, y } }) => {
    const { mapTile } = await import('./mapTiles');
    return { file: { type: 'application/x-protobuf', bytes: mapTile(Number(z), Number(x), Number(y)) } };
  });
}
