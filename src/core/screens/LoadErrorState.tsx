import { Button } from 'component-kit/basics/Button';
import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { useTheme } from 'component-kit/themes/useTheme';
import { type TextStyle, View, type ViewStyle } from 'react-native';
import { useIsTablet } from '@/core/store/selectors';

/** The look of a notice in the middle of a page that has nothing else to show. */
export const loadErrorStateStyles = {
  emptyStateView: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    padding: 24,
  } satisfies ViewStyle,
  emptyStateStyle: ({ colors }: ReturnType<typeof useTheme>, isError: boolean): ViewStyle => ({
    width: 96,
    height: 96,
    borderRadius: 48,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: isError ? colors.tokens.surface.error.alternate : colors.tokens.surface.info.alternate,
  }),
  errorTextContainerStyle: (deviceType: string | undefined): ViewStyle => ({
    flexDirection: deviceType === 'tablet' ? 'row' : 'column',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'center',
    marginTop: 24,
  }),
  errorText: { textAlign: 'center' } satisfies TextStyle,
  buttonHolder: { marginTop: 24 } satisfies ViewStyle,
};

interface NoticeIconProps {
  color: 'error' | 'info';
  name: string;
  type?: string;
}

/** The icon above the texts of a notice. */
export function NoticeIcon({ color, name, type }: NoticeIconProps) {
  const theme = useTheme();
  return (
    <View style={loadErrorStateStyles.emptyStateStyle(theme, color === 'error')}>
      <Icon type={type} size={46} color={theme.colors.tokens.icon[color]}>
        {name}
      </Icon>
    </View>
  );
}

/** The notice of a page whose content could not be loaded. */
export function LoadErrorState({ onReloadPress }: { onReloadPress?: () => void }) {
  const t = useTranslate();
  const deviceType = useIsTablet() ? 'tablet' : 'phone';
  return (
    <View testID="errorStateView" style={loadErrorStateStyles.emptyStateView}>
      <NoticeIcon color="error" name="info" />
      <View style={loadErrorStateStyles.errorTextContainerStyle(deviceType)}>
        <Typography variant="body1" testID="errorStateDescription1" style={loadErrorStateStyles.errorText}>
          {t('activity2point0.loadError.activityLoadError1', 'An error occurred while loading. ')}
        </Typography>
        <Typography variant="body1" testID="errorStateDescription2" style={loadErrorStateStyles.errorText}>
          {t('activity2point0.loadError.activityLoadError2', 'Please try again')}
        </Typography>
      </View>
      <View style={loadErrorStateStyles.buttonHolder}>
        <Button testID="saveFiltersTestID" width="auto" onPress={() => onReloadPress?.()}>
          {t('activity2point0.action.reloadButton', 'Reload')}
        </Button>
      </View>
    </View>
  );
}
