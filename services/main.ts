import demoDrivers from './data/drivers.json';
import vehicles from './data/vehicles.json';
import { mapTile } from './map/mapTiles';
import { startServices } from './startServices';

const port = Number(process.env.CORVANTA_SERVICES_PORT ?? 8787);

startServices(port, { hasMapTiles: true }).then(
  ({ url, drivers, dispatch, planning }) => {
    // A developer can reload the app at any moment, even while it renews its tokens.
    drivers.allowsReuse = true;
    dispatch.beginShift();
    planning.plansByItself = true;
    console.log(welcome(url));
    // Preparing the first tile blocks all answers for seconds. It is done now, while the app is still being built.
    mapTile(0, 0, 0);
  },
  (error: NodeJS.ErrnoException) => {
    const isTaken = error.code === 'EADDRINUSE';
    const reason = isTaken ? `port ${port} is taken; CORVANTA_SERVICES_PORT names another` : error.message;
    console.error(`The services can't start: ${reason}`);
    process.exitCode = 1;
  },
);

function welcome(url: string): string {
  const accounts = demoDrivers.map(
    ({ username, password, hint }) => `  ${username.padEnd(21)}${password.padEnd(15)}${hint}`,
  );
  return `
The services answer at ${url}, and forget everything when they end. Sign in as:

${accounts.join('\n')}

Older platform: the vehicle codes are ${vehicles.map(({ code }) => code).join(' and ')}. The history is kept on the device and
  holds only what you do there; allow the location to see it on the map.
Fleet platform: press "Select Manually" and take any vehicle.
`;
}
