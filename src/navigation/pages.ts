import { providePages } from './pageRegistry';

/**
 * Every page that this app has, one line a page in the order of the road through the app. Only `App` imports
 * this module; everybody else asks `findPage`.
 *
 *     [PageNames.Authentication]: () => LoginPage,
 */
providePages({});
