import { useEffect } from 'react';
import { useDispatch } from 'react-redux';
import type { HeaderBarOptions } from './HeaderBarOptions';
import { mainNavigationActions } from './state/mainNavigationActions';

export interface HeaderBarHandlerProps extends HeaderBarOptions {
  isNested?: boolean;
}

// Placeholder: writes the options when the page is opened, not whenever it gains focus, and hears no back key.
export function HeaderBarHandler({ isNested = false, title, navigation }: HeaderBarHandlerProps) {
  const dispatch = useDispatch();
  useEffect(() => {
    dispatch(mainNavigationActions.setIsNestedPage(isNested));
    dispatch(mainNavigationActions.setHeaderBarOptions({ title, navigation }));
  }, [dispatch, isNested, title, navigation]);
  return null;
}
