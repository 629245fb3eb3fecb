/*
 * Base for visitors that wait for a picture edit and must handle it.
 */
import type { PictureEditData } from './PictureEditData';
import { SingleKindVisitor } from './SingleKindVisitor';

export abstract class PictureEditDataVisitor extends SingleKindVisitor {
  abstract override visitPictureEditDataAsync(data: PictureEditData): Promise<void>;
}
