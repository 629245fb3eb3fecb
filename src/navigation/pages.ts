import { DriverActivitiesOverviewPage } from '../activities/screens/DriverActivitiesOverviewPage';
import { ChangePasswordPage } from '../core/signin/screens/ChangePasswordPage';
import { LoginPage } from '../core/signin/screens/LoginPage';
import { LogoutPage } from '../core/signin/screens/LogoutPage';
import { PermissionSetting } from '../core/signin/screens/PermissionSetting';
import { PrivacyPolicyPage } from '../core/signin/screens/PrivacyPolicyPage';
import { ResetPasswordPage } from '../core/signin/screens/ResetPasswordPage';
import { SelectEnvironmentPage } from '../core/signin/screens/SelectEnvironmentPage';
import { AutomaticSigninPage } from '../core/vehiclelink/screens/AutomaticSigninPage';
import { AutomaticSignoutPage } from '../core/vehiclelink/screens/AutomaticSignoutPage';
import { LinkVehiclePage } from '../core/vehiclelink/screens/LinkVehiclePage';
import { SelectCompany } from '../core/vehiclelink/screens/SelectCompany';
import { SelectVehicle } from '../core/vehiclelink/screens/SelectVehicle';
import { QuestionPathPage } from '../questionpath/screens/QuestionPathPage';
import { MainOverviewPage } from './debug/MainOverviewPage';
import { MainNavigationHolder } from './MainNavigationHolder';
import { MainNavigationHolderV2 } from './MainNavigationHolderV2';
import { PageNames } from './PageNames';
import { providePages } from './pageRegistry';

/**
 * Every page that this app has, one line a page in the order of the road through the app. Only `App` imports
 * this module; everybody else asks `findPage`.
 */
providePages({
  [PageNames.PrivacyPolicy]: () => PrivacyPolicyPage,
  [PageNames.ResetPassword]: () => ResetPasswordPage,
  [PageNames.Authentication]: () => LoginPage,
  [PageNames.Logout]: () => LogoutPage,
  [PageNames.SelectEnvironment]: () => SelectEnvironmentPage,
  [PageNames.ChangePassword]: () => ChangePasswordPage,
  [PageNames.AppPermissions]: () => PermissionSetting,
  [PageNames.LinkVehicle]: () => LinkVehiclePage,
  [PageNames.SelectCompany]: () => SelectCompany,
  [PageNames.SelectVehicle]: () => SelectVehicle,
  [PageNames.AutomaticSignin]: () => AutomaticSigninPage,
  [PageNames.AutomaticSignout]: () => AutomaticSignoutPage,
  [PageNames.Main]: () => MainNavigationHolder,
  [PageNames.DriverActivitiesModule]: () => MainNavigationHolderV2,
  [PageNames.DriverActivitiesOverview]: () => DriverActivitiesOverviewPage,
  [PageNames.QuestionPath]: () => QuestionPathPage,
  [PageNames.Home]: () => MainOverviewPage,
});
