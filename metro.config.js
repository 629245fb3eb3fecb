const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

// The browser's SQLite is a WebAssembly file.
config.resolver.assetExts.push('wasm');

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
