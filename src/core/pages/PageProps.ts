import type { NavigationProp, ParamListBase, RouteProp } from '@react-navigation/native';

export type PageNavigation = NavigationProp<ParamListBase>;

/** What a navigator gives to each of its pages. */
export interface PageProps {
  navigation: PageNavigation;
  route: RouteProp<ParamListBase>;
}
