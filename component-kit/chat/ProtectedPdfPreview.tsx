/*
 * Creates the component that `PdfPreviewer` renders for a protected document.
 */
import { notBuilt } from '../utils/notBuilt';

export const ProtectedPdfPreview = notBuilt('ProtectedPdfPreview');
