const { cpSync } = require('node:fs');
const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

// The browser's SQLite is a WebAssembly file.
config.resolver.assetExts.push('wasm');

// The browser fetches the map's worker and style sheet by itself, when it has time: they are no part of a bundle.
const mapFiles = { 'maplibre-gl-worker.mjs': 'worker.js', 'maplibre-gl.css': 'look.css' };
for (const [from, to] of Object.entries(mapFiles)) {
  cpSync(`${__dirname}/node_modules/maplibre-gl/dist/${from}`, `${__dirname}/public/map/${to}`);
}

// A module runs when it is first used: most of them belong to screens that are opened later, or never.
config.transformer.getTransformOptions = async () => ({
  transform: { experimentalImportSupport: true, inlineRequires: true },
});

// One file of the navigator asks for all of react-native, to find something that it can do without.
config.resolver.resolveRequest = (context, name, platform) => {
  const isForAll = name === 'react-native' && context.originModulePath.endsWith('InteractionManager.js');
  return context.resolveRequest(
    context,
    platform === 'web' && isForAll ? 'react-native-web/dist/exports/InteractionManager' : name,
    platform,
  );
};

module.exports = config;
