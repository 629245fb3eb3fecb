const { cpSync } = require('node:fs');
const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

// The browser's SQLite is a WebAssembly file.
config.resolver.assetExts.push('wasm');

// The map's worker and style sheet are not part of a bundle: the browser loads them later, in the background.
const mapFiles = { 'maplibre-gl-worker.mjs': 'worker.js', 'maplibre-gl.css': 'look.css' };
for (const [from, to] of Object.entries(mapFiles)) {
  cpSync(`${__dirname}/node_modules/maplibre-gl/dist/${from}`, `${__dirname}/public/map/${to}`);
}

// Runs each module only at its first use, because most of them belong to screens that are opened later or never.
config.transformer.getTransformOptions = async () => ({
  transform: { experimentalImportSupport: true, inlineRequires: true },
});

// One file of the navigator imports all of react-native, but needs only `InteractionManager`.
config.resolver.resolveRequest = (context, name, platform) => {
  const isForAll = name === 'react-native' && context.originModulePath.endsWith('InteractionManager.js');
  return context.resolveRequest(
    context,
    platform === 'web' && isForAll ? 'react-native-web/dist/exports/InteractionManager' : name,
    platform,
  );
};

module.exports = config;
