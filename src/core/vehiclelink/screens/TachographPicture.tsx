import { useTheme } from 'component-kit/themes/useTheme';
import Svg, { Circle, Path, Rect } from 'react-native-svg';

/** A driver card on its way into the left slot of a tachograph. */
export function TachographPicture() {
  const { palette, tokens } = useTheme().colors;
  const { main, dark } = palette.primary;
  const light = tokens.background.primary;
  return (
    <Svg width={280} height={220} viewBox="0 0 280 220">
      <Rect x={10} y={10} width={260} height={92} rx={10} fill={dark} />
      <Rect x={92} y={24} width={96} height={34} rx={4} fill={tokens.surface.info.default} />
      <Path d="M102 36h44M102 46h64" stroke={dark} strokeWidth={4} strokeLinecap="round" />
      <Circle cx={112} cy={80} r={6} fill={light} />
      <Circle cx={140} cy={80} r={6} fill={light} />
      <Circle cx={168} cy={80} r={6} fill={light} />
      <Rect x={22} y={76} width={58} height={8} rx={4} fill={light} />
      <Rect x={200} y={76} width={58} height={8} rx={4} fill={light} />
      <Rect
        x={26}
        y={136}
        width={50}
        height={74}
        rx={6}
        fill={tokens.background.primary}
        stroke={main}
        strokeWidth={4}
      />
      <Rect x={36} y={146} width={16} height={14} rx={3} fill={main} />
      <Path d="M36 174h30M36 186h30M36 198h18" stroke={main} strokeWidth={4} strokeLinecap="round" />
      <Path
        d="M51 126V96M41 106l10-10 10 10"
        fill="none"
        stroke={main}
        strokeWidth={5}
        strokeLinecap="round"
        strokeLinejoin="round"
      />
    </Svg>
  );
}
