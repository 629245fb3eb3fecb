import { PageNames } from '@/core/pages/PageNames';
import { providePages } from '@/core/pages/pageRegistry';
import { LogoutPage } from '@/signin/screens/LogoutPage';
import { LoginPage } from '@/signin/screens/login/LoginPage';
import { PermissionSetting } from '@/signin/screens/PermissionSetting';
import { PrivacyPolicyPage } from '@/signin/screens/PrivacyPolicyPage';
import { ChangePasswordPage } from '@/signin/screens/password/ChangePasswordPage';
import { ResetPasswordPage } from '@/signin/screens/password/ResetPasswordPage';
import { SelectEnvironmentPage } from '@/signin/screens/SelectEnvironmentPage';
import { workPage } from './start/workPage';

/**
 * Every page, one line each, in the order of the way through the app. Only `App` imports this module; other code calls
 * `findPage`. Pages of a driver at work are also named in `work`, and loaded later.
 */
providePages({
  [PageNames.PrivacyPolicy]: () => PrivacyPolicyPage,
  [PageNames.ResetPassword]: () => ResetPasswordPage,
  [PageNames.Authentication]: () => LoginPage,
  [PageNames.Logout]: () => LogoutPage,
  [PageNames.SelectEnvironment]: () => SelectEnvironmentPage,
  [PageNames.ChangePassword]: () => ChangePasswordPage,
  [PageNames.AppPermissions]: () => PermissionSetting,
  [PageNames.LinkVehicle]: workPage('LinkVehiclePage'),
  [PageNames.SelectCompany]: workPage('SelectCompany'),
  [PageNames.SelectVehicle]: workPage('SelectVehicle'),
  [PageNames.AutomaticSignin]: workPage('AutomaticSigninPage'),
  [PageNames.AutomaticSignout]: workPage('AutomaticSignoutPage'),
  [PageNames.Main]: workPage('MainNavigationHolder'),
  [PageNames.DriverActivitiesModule]: workPage('MainNavigationHolderV2'),
  [PageNames.DriverActivitiesOverview]: workPage('DriverActivitiesOverviewPage'),
  [PageNames.Conversations]: workPage('MessagingNavigator'),
  [PageNames.ActivityNavigator]: workPage('ActivityNavigator'),
  [PageNames.ActivityMapPage]: workPage('ActivityMapPage'),
  [PageNames.CommentsPage]: workPage('CommentsPage'),
  [PageNames.DriverActivityHistory]: workPage('DriverActivityHistoryPage'),
  [PageNames.DriverActivityMapview]: workPage('DriverActivityMapviewPage'),
  [PageNames.ActivitySelection]: workPage('ActivitySelectionPage'),
  [PageNames.ServiceTimes]: workPage('ServiceTimesTab'),
  [PageNames.EcoReporting]: workPage('EcoReportingNavigator'),
  [PageNames.ScheduleTab]: workPage('ScheduleStackNavigator'),
  [PageNames.Messaging]: workPage('TextMessagingPage'),
  [PageNames.PlanningModule]: workPage('PlanningNavigator'),
  [PageNames.SettingsTab]: workPage('SettingsNavigator'),
  [PageNames.QuestionPath]: workPage('QuestionPathPage'),
  [PageNames.Home]: workPage('MainOverviewPage'),
});
