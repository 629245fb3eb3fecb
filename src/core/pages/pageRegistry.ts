import type { NavigationProp, ParamListBase, RouteProp } from '@react-navigation/native';
import type { ComponentType } from 'react';
import type { PageName } from './PageNames';

export type PageNavigation = NavigationProp<ParamListBase>;

/** What a navigator gives to each of its pages. */
export interface PageProps {
  navigation: PageNavigation;
  route: RouteProp<ParamListBase>;
}

export type Page = ComponentType<PageProps>;

const pages = new Map<PageName, () => Page>();

/** Names the pages that this app has. Each is looked up when it is first shown. */
export function providePages(entries: { readonly [Name in PageName]?: () => Page }): void {
  for (const [name, getPage] of Object.entries(entries)) pages.set(name as PageName, getPage);
}

/** The page of that name, if this app has it. Menus leave out the entries whose page is missing. */
export function findPage(name: PageName): Page | undefined {
  return pages.get(name)?.();
}
