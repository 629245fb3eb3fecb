import drivers from './data/drivers.json';
import { startServices } from './startServices';

startServices(Number(process.env.CORVANTA_SERVICES_PORT ?? 8787)).then(
  ({ url }) => {
    console.log(`The services answer at ${url}`);
    for (const { name, username, password, generation } of drivers) {
      console.log(`  ${username}  ${password}  (${name}, ${generation})`);
    }
  },
  (error: Error) => {
    console.error(`The services can't start: ${error.message}`);
    process.exitCode = 1;
  },
);
