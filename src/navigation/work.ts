/**
 * The code that only a driver at work needs, which is most of the app. It is loaded as a whole while the first screen
 * is on view, since a browser cannot load more once its network is gone.
 */
export { DriverActivitiesOverviewPage } from '@/activities/screens/DriverActivitiesOverviewPage';
export { ActivityNavigator } from '@/activities/screens/history/ActivityNavigator';
export { ActivitySelectionPage } from '@/activities/screens/logbook/ActivitySelectionPage';
export { DriverActivityHistoryPage } from '@/activities/screens/logbook/DriverActivityHistoryPage';
export { DriverActivityMapviewPage } from '@/activities/screens/logbook/DriverActivityMapviewPage';
export { ActivityMapPage } from '@/activities/screens/map/ActivityMapPage';
export { CommentsPage } from '@/activities/screens/map/CommentsPage';
export { MessagingNavigator } from '@/chat/screens/MessagingNavigator';
export { TextMessagingPage } from '@/messaging/screens/TextMessagingPage';
export { ScheduleStackNavigator } from '@/planning/schedule/screens/ScheduleStackNavigator';
export { PlanningNavigator } from '@/planning/screens/PlanningNavigator';
export { QuestionPathPage } from '@/questionpath/screens/QuestionPathPage';
export { EcoReportingNavigator } from '@/servicetimes/eco/screens/EcoReportingNavigator';
export { SettingsNavigator } from '@/settings/screens/SettingsNavigator';
export { LinkVehiclePage } from '@/vehiclelink/screens/bycode/LinkVehiclePage';
export { AutomaticSigninPage } from '@/vehiclelink/screens/handover/AutomaticSigninPage';
export { AutomaticSignoutPage } from '@/vehiclelink/screens/handover/AutomaticSignoutPage';
export { SelectCompany } from '@/vehiclelink/screens/SelectCompany';
export { SelectVehicle } from '@/vehiclelink/screens/SelectVehicle';
export { connectFeatures } from './connectFeatures';
export { MainOverviewPage } from './debug/MainOverviewPage';
export { receiveNotification } from './incoming/push/receiveNotification';
export { BesideScreens } from './listeners/BesideScreens';
export { MainNavigationHolder } from './main/MainNavigationHolder';
export { MainNavigationHolderV2 } from './main/MainNavigationHolderV2';
export { ServiceTimesTab } from './main/ServiceTimesTab';
export { startProcess } from './start/startApp';
