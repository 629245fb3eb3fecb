const looks = {
  light: { water: '#aad3df', land: '#f2efe9', town: '#e4ded4', border: '#b89fb8', name: '#444444' },
  dark: { water: '#000000', land: '#212121', town: '#2c2c2c', border: '#757575', name: '#bdbdbd' },
  // Only the colours of satellite pictures.
  satellite: { water: '#16344d', land: '#46603a', town: '#77776c', border: '#e8e2c8', name: '#ffffff' },
};

export type Look = keyof typeof looks;

export const isLook = (name: string | undefined): name is Look => Object.hasOwn(looks, name ?? '');

/** The style of the local base map. Without the address of its tiles it shows only land, which is quick to draw. */
export function mapStyle(look: Look, tiles?: string): object {
  const { water, land, town, border, name } = looks[look];
  const ground = (color: string) => ({
    id: 'ground',
    type: 'background',
    paint: { 'background-color': color },
  });
  if (!tiles) return { version: 8, sources: {}, layers: [ground(land)] };

  const layer = (source: string, type: string, rest: object) => ({
    id: `${source} ${type}`,
    source: 'europe',
    'source-layer': source,
    type,
    ...rest,
  });
  // Proportional to the space that the population needs, at every zoom.
  const reach = (factor: number) => ['*', ['sqrt', ['get', 'population']], factor];
  const attribution = 'Natural Earth, GeoNames';
  return {
    version: 8,
    sources: { europe: { type: 'vector', tiles: [tiles], maxzoom: 10, attribution } },
    layers: [
      // The ground is land, and the sea comes with the tiles: the driver is on land while they load.
      ground(land),
      layer('sea', 'fill', { paint: { 'fill-color': water, 'fill-antialias': false } }),
      layer('land', 'fill', { paint: { 'fill-color': land } }),
      layer('towns', 'circle', {
        minzoom: 5,
        paint: {
          'circle-color': town,
          'circle-blur': 0.3,
          'circle-radius': ['interpolate', ['exponential', 2], ['zoom'], 5, reach(0.004), 11, reach(0.25)],
        },
      }),
      layer('lakes', 'fill', { paint: { 'fill-color': water } }),
      layer('rivers', 'line', { paint: { 'line-color': water, 'line-width': 1.5 } }),
      layer('borders', 'line', { paint: { 'line-color': border, 'line-dasharray': [4, 2] } }),
      layer('towns', 'symbol', {
        minzoom: 3,
        layout: {
          'text-field': ['get', 'name'],
          'text-font': ['sans-serif'],
          'text-size': ['step', ['get', 'population'], 11, 100_000, 13, 500_000, 15],
          'text-padding': 14,
          'symbol-sort-key': ['-', 0, ['get', 'population']],
        },
        paint: { 'text-color': name, 'text-halo-color': land, 'text-halo-width': 1.2 },
      }),
    ],
  };
}
