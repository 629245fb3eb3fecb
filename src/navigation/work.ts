/**
 * What only a driver at work needs, most of the app. It is loaded as one, while the first screen is on view: a browser
 * gets nothing more when its network is gone.
 */
export { DriverActivitiesOverviewPage } from '../activities/screens/DriverActivitiesOverviewPage';
export { ActivityNavigator } from '../activities/screens/history/ActivityNavigator';
export { AutomaticSigninPage } from '../core/vehiclelink/screens/AutomaticSigninPage';
export { AutomaticSignoutPage } from '../core/vehiclelink/screens/AutomaticSignoutPage';
export { LinkVehiclePage } from '../core/vehiclelink/screens/LinkVehiclePage';
export { SelectCompany } from '../core/vehiclelink/screens/SelectCompany';
export { SelectVehicle } from '../core/vehiclelink/screens/SelectVehicle';
export { QuestionPathPage } from '../questionpath/screens/QuestionPathPage';
export { BesideScreens } from './BesideScreens';
export { connectFeatures } from './connectFeatures';
export { MainOverviewPage } from './debug/MainOverviewPage';
export { MainNavigationHolder } from './MainNavigationHolder';
export { MainNavigationHolderV2 } from './MainNavigationHolderV2';
export { setUpBffClient } from './setUpBffClient';
