import { CommonActions } from '@react-navigation/native';
import { Button } from 'component-kit/basics/Button';
import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { useTheme } from 'component-kit/themes/useTheme';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { HeaderBarHandler } from '@/core/pages/HeaderBarHandler';
import type { PageProps } from '@/core/pages/pageRegistry';
import type { RootState } from '@/core/store/storeTypes';
import { getPageName } from './MainMenuItem';
import { getMainMenuWithActiveModules } from './mainMenu';

/** Lists the modules of a driver of the older platform by their names. */
export function ModulesOverviewPage({ navigation }: Pick<PageProps, 'navigation'>) {
  const t = useTranslate();
  const { palette } = useTheme().colors;
  const atWork = useSelector(({ config }: RootState) => config.atWork);
  const modules = getMainMenuWithActiveModules(atWork)
    .map((item) => ({ ...item, name: getPageName(t, item.id) ?? '' }))
    .sort((one, other) => compare(one.name.toLowerCase(), other.name.toLowerCase()));

  return (
    <View style={[styles.page, { backgroundColor: palette.common.white }]}>
      <HeaderBarHandler navigation={navigation} title={t('pagesNames.modules', 'Modules')} />
      <Typography variant="h6" style={{ color: palette.text.primary }}>
        {t('modulesOverview.modules', 'Available modules:')}
      </Typography>
      <ScrollView contentContainerStyle={styles.list}>
        {modules.map(({ id, label, name, icon, iconType }) => (
          <Button
            key={id}
            testID={`module${label}`}
            startIcon={
              <Icon type={iconType} color={palette.primary.contrastText}>
                {icon}
              </Icon>
            }
            onPress={() => navigation.dispatch(CommonActions.navigate(label))}
          >
            {name}
          </Button>
        ))}
      </ScrollView>
    </View>
  );
}

const compare = (one: string, other: string): number => (one < other ? -1 : Number(one > other));

const styles = StyleSheet.create({
  page: { flex: 1, padding: 16 },
  list: { marginTop: 24, gap: 8 },
});
