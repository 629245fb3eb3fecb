/*
 * Draws the whole icon map, the kit's own glyphs and the small logo, taking the first two from
 * their tables, so that a new entry appears without a change here.
 */
import { View } from 'react-native';
import { Image } from '../basics/Image';
import { Typography } from '../basics/Typography';
import { Icon } from '../icons/Icon';
import { Icons as letters } from '../icons/Icons';
import { iconMap } from '../icons/iconMap';
import { KitGlyph } from '../icons/KitGlyph';
import { jqLogoSmall } from '../images/logos';
import { Sample } from './Sample';

/**
 * Splits a key into name and family: `home-filled` would give type `filled` and name `home`.
 * Without such an ending the type is undefined and the key stays whole, inner hyphens included.
 */
const families = /-(icomoon|material-icons|material|filled|feather)$/;

export function Icons() {
  return (
    <>
      <Sample name="Icon" row>
        {Object.keys(iconMap).map((key) => (
          <View key={key} style={{ width: 72, alignItems: 'center' }}>
            <Icon type={families.exec(key)?.[1]}>{key.replace(families, '')}</Icon>
            <Typography variant="caption" numberOfLines={2} style={{ textAlign: 'center' }}>
              {key}
            </Typography>
          </View>
        ))}
      </Sample>
      <Sample name="Icons" row>
        {Object.values(letters).map((letter) => (
          <KitGlyph key={letter} letter={letter} />
        ))}
      </Sample>
      <Sample name="jqLogoSmall" row>
        <Image source={jqLogoSmall} style={{ width: 80, height: 80 }} />
      </Sample>
    </>
  );
}
