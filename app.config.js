// app.json has everything that is the same for all deployments.
module.exports = ({ config }) => ({
  ...config,
  android: { ...config.android, googleServicesFile: process.env.CORVANTA_GOOGLE_SERVICES_FILE || undefined },
});
