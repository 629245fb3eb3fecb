import { Divider } from 'component-kit/basics/Divider';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { CircularProgress } from 'component-kit/indicators/CircularProgress';
import { TextField } from 'component-kit/inputs/TextField';
import { Fragment, useEffect, useRef, useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { PageProps } from '@/core/pages/pageRegistry';
import { i18n } from '@/core/startup/i18n';
import { getFromLangJson, type LanguageOption } from '@/core/startup/languageLists';
import { onLanguageSelected } from '@/core/startup/onLanguageSelected';
import { languageActions } from '@/core/startup/state/languageActions';
import { platformOf } from '@/core/store/driverPlatform';
import type { RootState } from '@/core/store/storeTypes';
import { createNotImplementedWarning } from '@/core/utils/alerts';
import { withEnglishName } from '../languageObject';
import { chooseFleetLanguage } from '../preferenceRequests';
import { ChoiceRow, SettingPage, settingStyles } from './settingParts';

export function LanguageSelectionPage({ navigation }: PageProps) {
  const t = useTranslate();
  const dispatch = useDispatch();
  const generation = useSelector(({ auth }: RootState) => auth.selectedAppVersion);
  const language = useSelector((state: RootState) => state.language.language);
  const isLoading = useSelector(({ setting }: RootState) => setting.loader);
  const isFleetDriver = platformOf(generation) === 'fleet';
  // The search text holds only for the language in which it was typed, since the names change with the language.
  const [search, setSearch] = useState({ language, text: '' });
  const searchText = search.language === language ? search.text : '';

  const wasLoading = useRef(false);
  useEffect(() => {
    if (wasLoading.current && !isLoading) navigation.goBack();
    wasLoading.current = isLoading;
  }, [isLoading, navigation]);

  const choose = (option: LanguageOption) => {
    setSearch({ language, text: '' });
    if (!isFleetDriver) return onLanguageSelected(option);
    // In the former language, so that a driver who has hit the wrong row can read how to undo it.
    const undo = {
      snackbarText: t('setting.snackbarText', 'Language updated'),
      undoText: t('setting.undoText', 'Undo'),
    };
    chooseFleetLanguage(option.key);
    dispatch(languageActions.updatePreviouslySelectedLanguage({ ...undo, language }));
    navigation.goBack();
  };
  const options = getFromLangJson(t, 'setting.languageOptions', generation).filter(({ label }) =>
    label.toLowerCase().includes(searchText.toLowerCase()),
  );
  return (
    <SettingPage navigation={navigation} title={t('setting.appLanguage2', 'Language')}>
      {!isFleetDriver && (
        <TextField
          testID="languageSearch"
          placeholder={t('messagingPage.Search', 'Search')}
          startAdornment={<Icon>search</Icon>}
          value={searchText}
          onChangeText={(text) => setSearch({ language, text })}
          containerStyle={styles.search}
        />
      )}
      <ScrollView keyboardShouldPersistTaps="handled">
        {options.map((option) => (
          <Fragment key={option.key}>
            <ChoiceRow
              testID={`language-${option.key}`}
              title={withEnglishName(option)}
              checked={option.key === i18n.language}
              onPress={() => choose(option)}
            />
            {!isFleetDriver && <Divider style={settingStyles.inset} />}
          </Fragment>
        ))}
      </ScrollView>
      {isLoading && <CircularProgress blockUI />}
    </SettingPage>
  );
}

export function ThemePage({ navigation }: PageProps) {
  const t = useTranslate();
  const activeTheme = useSelector(({ setting }: RootState) => setting.activeTheme);
  return (
    <SettingPage navigation={navigation} title={t('setting.display', 'Display')}>
      {getFromLangJson(t, 'setting.themeModes').map((mode) => (
        <Fragment key={mode}>
          <ChoiceRow
            title={mode}
            checked={mode === activeTheme}
            onPress={() => createNotImplementedWarning('ThemePage')}
          />
          <Divider style={settingStyles.inset} />
        </Fragment>
      ))}
    </SettingPage>
  );
}

const styles = StyleSheet.create({ search: { padding: 16, paddingBottom: 8 } });
