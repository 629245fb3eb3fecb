import { notBuilt } from '../utils/notBuilt';

export const PdfPreviewer = notBuilt('PdfPreviewer');
