import { Divider } from 'component-kit/basics/Divider';
import { Paper } from 'component-kit/basics/Paper';
import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { useTheme } from 'component-kit/themes/useTheme';
import { Pressable, ScrollView, StyleSheet } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { getFromLangJson } from '@/core/startup/languageLists';
import { onLanguageSelected } from '@/core/startup/onLanguageSelected';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { showLanguages } from './LanguageButton';

/** The languages to choose from. It floats over the lower left of the sign-in page. */
export function LanguageSelectionCard() {
  const t = useTranslate();
  const dispatch = useDispatch<AppDispatch>();
  const { palette } = useTheme().colors;
  const isTablet = useSelector(({ device }: RootState) => device.deviceType === 'tablet');
  return (
    <Paper
      testID="languageCard"
      style={[styles.card, isTablet ? styles.onTablet : styles.onPhone, { borderColor: palette.info.main }]}
    >
      <ScrollView nestedScrollEnabled keyboardShouldPersistTaps="handled">
        {getFromLangJson(t, 'setting.languageOptions').map((option) => (
          <Pressable
            key={option.key}
            role="button"
            onPress={() => onLanguageSelected(option)}
            style={({ pressed }) => [styles.row, pressed && { backgroundColor: palette.primary.selected }]}
          >
            <Typography style={styles.label}>{option.label}</Typography>
          </Pressable>
        ))}
      </ScrollView>
      <Divider variant="dashed" />
      <Pressable
        testID="languageCardClose"
        role="button"
        onPress={() => dispatch(showLanguages(false))}
        style={styles.row}
      >
        <Typography style={styles.label}>{t('language.default', 'English')}</Typography>
        <Icon>expand-less</Icon>
      </Pressable>
    </Paper>
  );
}

const styles = StyleSheet.create({
  card: { position: 'absolute', width: 156, maxHeight: 342, borderWidth: 1, borderRadius: 4 },
  onPhone: { bottom: 72, start: 16 },
  // Its last row lies over the button that has opened it.
  onTablet: { bottom: 40, start: 24 },
  row: { flexDirection: 'row', alignItems: 'center', minHeight: 44, paddingHorizontal: 12 },
  label: { flex: 1 },
});
