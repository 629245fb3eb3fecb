/*
 * Answers with the common settings overlaid by the vehicle's own, so that a name found in both
 * takes the vehicle's value.
 */
import vehicleSettings from '../data/vehicleSettings.json';
import vehicles from '../data/vehicles.json';
import { type Router, refusal } from '../Router';
import { withToken } from '../withToken';

/** The settings of the fleet's back office for a vehicle. */
export function addSettingsRoutes(router: Router): void {
  router.on(
    'GET',
    '/v1/drivers/me/settings',
    withToken(({ query }) => {
      // A query parameter is text, so the id is compared as text; without `vehicleId` nothing
      // matches and the answer is 404.
      const vehicle = vehicles.find(({ id }) => String(id) === query.get('vehicleId'));
      if (!vehicle) return refusal(404, 'There is no such vehicle', 'vehicleId');
      const settings = Object.entries({ ...vehicleSettings, ...vehicle.settings });
      return {
        body: { data: [Object.fromEntries(settings.map(([name, expected]) => [name, { expected }]))] },
      };
    }),
  );
}
