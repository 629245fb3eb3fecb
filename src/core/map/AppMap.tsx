import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { useTheme } from 'component-kit/themes/useTheme';
import { useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { shallowEqual, useSelector } from 'react-redux';
import { findEnvironment } from '@/core/environments/environments';
import type { RootState } from '@/core/store/storeTypes';
import { MapSurface } from '@/platform/map/MapSurface';
import type { EdgePadding, MapSurfaceProps } from '@/platform/map/mapTypes';
import { type BaseMapSettings, baseMapFor } from './baseMapFor';

/**
 * The map of all screens, with the base map for the configured provider, colour mode and map type. When one of these
 * changes, the view stays as it is.
 */
export function AppMap(props: Omit<MapSurfaceProps, 'baseMap' | 'unavailable'>) {
  const environment = useSelector(({ config }: RootState) => config.environment?.name);
  const settings = useSelector(baseMapSettings, shallowEqual);
  const baseMap = useMemo(
    () => baseMapFor(settings, findEnvironment(environment).map),
    [settings, environment],
  );
  return <MapSurface {...props} baseMap={baseMap} unavailable={<NoMap padding={props.mapPadding} />} />;
}

function baseMapSettings({ config }: RootState): BaseMapSettings {
  const { provider, colorMode, mapType, sourceMapUrlLightMode, sourceMapUrlDarkMode } = config.map;
  return { provider, colorMode, mapType, sourceMapUrlLightMode, sourceMapUrlDarkMode };
}

function NoMap({ padding = {} }: { padding?: EdgePadding }) {
  const t = useTranslate();
  const { background, text } = useTheme().colors.palette;
  const free = { paddingLeft: padding.left, paddingRight: padding.right, paddingBottom: padding.bottom };
  return (
    <View testID="mapUnavailable" style={[styles.notice, free, { backgroundColor: background.default }]}>
      <Icon type="material" size={46} color={text.secondary}>
        map
      </Icon>
      <Typography style={{ color: text.secondary, textAlign: 'center' }}>
        {t('messaging2point0.navigationError1', 'An error occurred while loading')}
      </Typography>
    </View>
  );
}

const styles = StyleSheet.create({
  notice: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 8 },
});
