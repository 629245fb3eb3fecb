import { expect, it } from 'vitest';
import { defaultConfig } from '@/core/configuration/state/defaultConfig';
import { type BaseMapSettings, baseMapFor } from './baseMapFor';

const own = { darkStyle: 'own dark style', darkTiles: 'own dark tiles' };

it.each<[Partial<BaseMapSettings>, string]>([
  [{}, 'openfreemap.org/styles/liberty'],
  [{ colorMode: 'darkMode' }, 'own dark style'],
  [{ mapType: 'satellite' }, 's2cloudless'],
  [{ provider: 0, mapType: 'satellite' }, 'tile.openstreetmap.org/{z}/{x}/{y}.png'],
  [{ provider: 0, colorMode: 'darkMode', sourceMapUrlLightMode: 'light' }, 'own dark tiles'],
  [{ provider: 0, colorMode: 'darkMode', sourceMapUrlDarkMode: 'configured' }, 'configured'],
])('the settings %o show %s', (settings, source) => {
  const { styleUrl, tiles } = baseMapFor({ ...defaultConfig.map, ...settings }, own);
  expect(styleUrl ?? tiles?.template).toContain(source);
});
