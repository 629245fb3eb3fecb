import { pdfDocument } from '../demoFiles';

const papers: Readonly<Record<string, readonly string[]>> = {
  'Trip 40.pdf': [
    'Trip sheet T-40, Van Dam Transport',
    'A  Warehouse Ghent: load orders 51 and 52',
    'B  Market Antwerp: unload, cash on delivery',
    'C  Bakery Mechelen: collect the empty crates',
  ],
  'loading-50.pdf': ['Loading list, Warehouse Ghent', 'Order 51: 8 x FLOUR-25', 'Order 52: 8 x SUGAR-10'],
};

/** A document of the planning as a PDF with one page. Undefined for an unknown name. */
export function findPaper(name: string): Buffer | undefined {
  const lines = Object.hasOwn(papers, name) ? papers[name] : undefined;
  return lines && pdfDocument(lines);
}
