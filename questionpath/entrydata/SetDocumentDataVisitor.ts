/*
 * Base for visitors that wait for document data and must handle it.
 */
import type { DocumentData } from './DocumentData';
import { SingleKindVisitor } from './SingleKindVisitor';

export abstract class SetDocumentDataVisitor extends SingleKindVisitor {
  abstract override visitDocumentDataAsync(data: DocumentData): Promise<void>;
}
