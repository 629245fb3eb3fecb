// All that is the same for every deployment stands in app.json.
module.exports = ({ config }) => ({
  ...config,
  android: { ...config.android, googleServicesFile: process.env.CORVANTA_GOOGLE_SERVICES_FILE || undefined },
});
