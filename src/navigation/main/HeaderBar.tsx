import { IconButton } from 'component-kit/basics/IconButton';
import { Typography } from 'component-kit/basics/Typography';
import { Icon } from 'component-kit/icons/Icon';
import { AppBar } from 'component-kit/layout/AppBar';
import { useTheme } from 'component-kit/themes/useTheme';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { PageNavigation } from '@/core/pages/pageRegistry';
import { useIsTablet } from '@/core/store/selectors';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { createNotImplementedWarning } from '@/core/utils/alerts';
import { isSignOutProfileEnabled } from '@/signin/signout/isSignOutProfileEnabled';
import { ProfileActions } from '@/signin/state/profileActions';
import { DriverAvatar } from './DriverAvatar';

export interface HeaderBarProps {
  /** Leads back from pages that bring no navigation of their own. */
  navigation?: PageNavigation;
  /** Shows a menu button on pages that are not nested. */
  menu?: boolean;
  /** Set for a bar that a page draws itself. */
  isInPage?: boolean;
}

/** The bar above the pages of a main screen. The page on view decides on its content. */
export function HeaderBar({ navigation, menu = false, isInPage = false }: HeaderBarProps) {
  const dispatch = useDispatch<AppDispatch>();
  const { main } = useTheme().colors.palette.primary;
  const { headerBarOptions, isNestedPage } = useSelector(({ mainNavigation }: RootState) => mainNavigation);
  const isTablet = useIsTablet();
  const isCardOpen = useSelector(({ profile }: RootState) => profile.showProfileCard);
  const { title, getLeftComponent, getCenterComponent, getRightComponent } = headerBarOptions;

  const belongsInPage = !isTablet && Boolean(headerBarOptions.isInPageOnPhones);
  if (belongsInPage !== isInPage) return null;

  const goBack = () => {
    headerBarOptions.onGoBack?.();
    if (!headerBarOptions.overruleDefaultGoBack) (headerBarOptions.navigation ?? navigation)?.goBack();
  };
  const leftButton = (isNestedPage || menu) && (
    <IconButton
      testID="leftComponent"
      color="text"
      onPress={isNestedPage ? goBack : () => createNotImplementedWarning('HeaderBar')}
    >
      <Icon>{isNestedPage ? 'arrow-back' : 'menu'}</Icon>
    </IconButton>
  );
  const driver = !isNestedPage && (
    <DriverAvatar
      testID="userAvatar"
      onPress={() => dispatch(ProfileActions.setSignOutCardViewState(!isCardOpen))}
    />
  );
  return (
    <View
      testID="setSignOutCard"
      // Called only for touches that no control inside has taken.
      onStartShouldSetResponder={() => {
        isSignOutProfileEnabled();
        return false;
      }}
    >
      <AppBar
        testID="getLeftComponent"
        placement="left"
        leftComponent={getLeftComponent ? getLeftComponent() : leftButton}
        centerComponent={
          getCenterComponent ? (
            getCenterComponent()
          ) : (
            <Typography
              testID="centerComponent"
              variant="h6"
              numberOfLines={2}
              style={[styles.title, { color: main }]}
            >
              {title}
            </Typography>
          )
        }
        rightComponent={getRightComponent ? getRightComponent(driver) : driver}
      />
    </View>
  );
}

const styles = StyleSheet.create({ title: { marginStart: 8, alignSelf: 'flex-start', maxWidth: '100%' } });
