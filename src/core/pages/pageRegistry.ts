import type { NavigationProp, ParamListBase, RouteProp } from '@react-navigation/native';
import type { ComponentType } from 'react';
import type { PageName } from './PageNames';

export type PageNavigation = NavigationProp<ParamListBase>;

/** The properties that a navigator gives to each of its pages. */
export interface PageProps {
  navigation: PageNavigation;
  route: RouteProp<ParamListBase>;
}

export type Page = ComponentType<PageProps>;

const pages = new Map<PageName, () => Page>();

/** Names the pages. Each is looked up when it is first shown. */
export function providePages(entries: { readonly [Name in PageName]?: () => Page }): void {
  for (const [name, getPage] of Object.entries(entries)) pages.set(name as PageName, getPage);
}

export function findPage(name: PageName): Page {
  const getPage = pages.get(name);
  if (!getPage) throw new Error(`There is no page ${name}`);
  return getPage();
}
