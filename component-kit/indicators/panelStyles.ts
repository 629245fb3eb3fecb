/*
 * Holds the shadow and the white background of panels as separate styles, so the shadow can be
 * left out.
 */
import { viewStyle } from '../themes/styleOf';

export const panelStyles = {
  shadow: viewStyle({
    shadowColor: '#00000026',
    shadowOffset: { width: 0, height: 4 },
    shadowOpacity: 1,
    shadowRadius: 10,
    elevation: 10,
  }),
  background: viewStyle({ backgroundColor: '#fff' }),
};
