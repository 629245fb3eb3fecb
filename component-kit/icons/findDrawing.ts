import { isRightToLeft } from '../layout/isRightToLeft';
import fluentIcons from './fluentIcons.json';
import { kitGlyphs } from './kitGlyphs';

interface FoundDrawing {
  /** The side length of the square that it is drawn in. */
  field: number;
  shape?: string;
  /** Paths that are drawn with a round pen, 1.5 wide. */
  lines?: string;
  /** Mirrored in right-to-left languages. */
  isMirrored: boolean;
}

const published: Readonly<Record<string, { size: number; path: string }>> = fluentIcons;

export const isPublished = (name: string | undefined): boolean =>
  name !== undefined && Object.hasOwn(published, name);

/** Without chevrons, whose side the caller chooses. */
const pointsAlongText = /^(ArrowLeft|ArrowReply|Send)Regular$/;

/** The drawing for a name. An empty one for an unknown name. */
export function findDrawing(name = ''): FoundDrawing {
  const icon = isPublished(name) ? published[name] : undefined;
  const glyph = Object.hasOwn(kitGlyphs, name) ? kitGlyphs[name] : undefined;
  return {
    ...(icon ? { field: icon.size, shape: icon.path } : { field: 24, ...glyph }),
    isMirrored: pointsAlongText.test(name) && isRightToLeft(),
  };
}
