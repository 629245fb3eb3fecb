import { isRightToLeft } from '../layout/isRightToLeft';
import fluentIcons from './fluentIcons.json';
import { kitGlyphs } from './kitGlyphs';

interface FoundDrawing {
  /** The side of the field that it is drawn on. */
  field: number;
  shape?: string;
  /** Drawn with a round pen of 1.5. */
  lines?: string;
  /** Points the other way where people read from the right. */
  isMirrored: boolean;
}

const published: Readonly<Record<string, { size: number; path: string }>> = fluentIcons;

export const isPublished = (name: string | undefined): boolean =>
  name !== undefined && Object.hasOwn(published, name);

/** A chevron is not among them: its caller chooses the side. */
const pointsAlongText = /^(ArrowLeft|ArrowReply|Send)Regular$/;

/** What to draw for a name; a name without a drawing leaves its place empty. */
export function findDrawing(name = ''): FoundDrawing {
  const icon = isPublished(name) ? published[name] : undefined;
  const glyph = Object.hasOwn(kitGlyphs, name) ? kitGlyphs[name] : undefined;
  return {
    ...(icon ? { field: icon.size, shape: icon.path } : { field: 24, ...glyph }),
    isMirrored: pointsAlongText.test(name) && isRightToLeft(),
  };
}
