import type { DbHelper } from '../../core/database/DbHelper';
import { notBuilt } from '../../core/notBuilt';
import type { PlanningQueries } from './PlanningQueries';

type Operation<Name extends keyof PlanningQueries> = PlanningQueries[Name];

export class PlanningProvider implements PlanningQueries {
  constructor(readonly dbHelper: DbHelper | undefined) {}

  getPlanningItems: Operation<'getPlanningItems'> = () => notBuilt('getPlanningItems');
  getTrips: Operation<'getTrips'> = () => notBuilt('getTrips');
  getPlaces: Operation<'getPlaces'> = () => notBuilt('getPlaces');
  getBusyTrip: Operation<'getBusyTrip'> = () => notBuilt('getBusyTrip');
  getBusyPlace: Operation<'getBusyPlace'> = () => notBuilt('getBusyPlace');
  getPlacesForTrip: Operation<'getPlacesForTrip'> = () => notBuilt('getPlacesForTrip');
  getJobsForPlace: Operation<'getJobsForPlace'> = () => notBuilt('getJobsForPlace');
  getProductsOnlyForPlace: Operation<'getProductsOnlyForPlace'> = () => notBuilt('getProductsOnlyForPlace');
  getProductsForPlace: Operation<'getProductsForPlace'> = () => notBuilt('getProductsForPlace');
  getProductsForJobs: Operation<'getProductsForJobs'> = () => notBuilt('getProductsForJobs');
  getJobItem: Operation<'getJobItem'> = () => notBuilt('getJobItem');
  getPlanningItemByPlanningLevel: Operation<'getPlanningItemByPlanningLevel'> = () =>
    notBuilt('getPlanningItemByPlanningLevel');
  getPlanningContextByPlanningLevel: Operation<'getPlanningContextByPlanningLevel'> = () =>
    notBuilt('getPlanningContextByPlanningLevel');
  getPlanningItem: Operation<'getPlanningItem'> = () => notBuilt('getPlanningItem');
  updatePlaceStatusQp: Operation<'updatePlaceStatusQp'> = () => notBuilt('updatePlaceStatusQp');
  updatePlanningStatus: Operation<'updatePlanningStatus'> = () => notBuilt('updatePlanningStatus');
}
