/*
 * Runs the real services on a free port and follows the style to a tile, as a map would.
 */
import { expect, it } from 'vitest';
import { startServices } from '../startServices';

it('the style leads to tiles with the land and the towns of their place', async () => {
  const services = await startServices(0, { hasMapTiles: true });
  try {
    const style = await (await fetch(`${services.url}/map/styles/light`)).json();
    // Tile 131/84 at zoom 8 contains Rotterdam but not Paris. Names are stored as plain text in
    // it.
    const aroundRotterdam = style.sources.europe.tiles[0].replace('{z}/{x}/{y}', '8/131/84');
    const tile = await (await fetch(aroundRotterdam)).text();
    const found = ['land', 'towns', 'Rotterdam', 'Paris'].map((name) => tile.includes(name));
    expect(found).toEqual([true, true, true, false]);
  } finally {
    await services.stop();
  }
});
