import drivers from './data/drivers.json';
import { startServices } from './startServices';

const port = Number(process.env.CORVANTA_SERVICES_PORT ?? 8787);

startServices(port, { hasMapTiles: true }).then(
  ({ url, dispatch, planning }) => {
    dispatch.beginShift();
    planning.plansByItself = true;
    console.log(`The services answer at ${url}`);
    for (const { name, username, password, generation } of drivers) {
      console.log(`  ${username}  ${password}  (${name}, ${generation})`);
    }
  },
  (error: NodeJS.ErrnoException) => {
    const isTaken = error.code === 'EADDRINUSE';
    const reason = isTaken ? `port ${port} is taken; CORVANTA_SERVICES_PORT names another` : error.message;
    console.error(`The services can't start: ${reason}`);
    process.exitCode = 1;
  },
);
