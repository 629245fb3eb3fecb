import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { useTheme } from 'component-kit/themes/useTheme';
import { Pressable, StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { type LanguageAction, languageActionTypes } from '@/core/startup/state/languageReducer';
import type { AppDispatch, AppThunk, RootState } from '@/core/store/storeTypes';
import { versionText } from '@/core/utils/clientIds';
import { hideKeyboard } from '@/platform/input/keyboard';

/** Opens or closes the list of languages. */
export const showLanguages =
  (isOpen: boolean): AppThunk =>
  (dispatch, getState) => {
    const type = languageActionTypes.updateLanguageSelection;
    const languageSelected = getState().language.activeLanguage;
    dispatch({ type, payload: isOpen, languageSelected } satisfies LanguageAction);
  };

/** Opens and closes the list of languages; below it stands the version of the app. */
export function LanguageButton() {
  const t = useTranslate();
  const dispatch = useDispatch<AppDispatch>();
  const { palette } = useTheme().colors;
  const isOpen = useSelector(({ language }: RootState) => language.showLanguageSelectionCard);
  return (
    <View>
      <Pressable
        testID="languageButton"
        role="button"
        onPress={() => {
          hideKeyboard();
          dispatch(showLanguages(!isOpen));
        }}
        style={[styles.box, { borderColor: palette.action.border }]}
      >
        <Typography style={styles.label}>{t('language.default', 'English')} </Typography>
        <Icon>{isOpen ? 'expand-less' : 'keyboard-arrow-down'}</Icon>
      </Pressable>
      <Typography variant="body3" style={{ color: palette.text.secondary }}>
        {t('language.version', 'Version')} {versionText()}
      </Typography>
    </View>
  );
}

const styles = StyleSheet.create({
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    width: 156,
    minHeight: 44,
    paddingHorizontal: 12,
    borderWidth: 1,
    borderRadius: 4,
  },
  label: { flex: 1 },
});
