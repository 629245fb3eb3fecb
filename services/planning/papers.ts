const papers: Readonly<Record<string, readonly string[]>> = {
  'trip-40.pdf': [
    'Trip sheet T-40, Van Dam Transport',
    'A  Warehouse Ghent: load orders 51 and 52',
    'B  Market Antwerp: unload, cash on delivery',
    'C  Bakery Mechelen: collect the empty crates',
  ],
  'loading-50.pdf': ['Loading list, Warehouse Ghent', 'Order 51: 8 x FLOUR-25', 'Order 52: 8 x SUGAR-10'],
};

/** A document of the planning as a PDF of one page, if there is one of that name. */
export function findPaper(name: string): Buffer | undefined {
  const lines = Object.hasOwn(papers, name) ? papers[name] : undefined;
  if (!lines) return undefined;
  const text = `BT /F1 14 Tf 28 TL 60 800 Td ${lines.map((line) => `(${line}) '`).join(' ')} ET`;
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    '<< /Type /Pages /Kids [3 0 R] /Count 1 >>',
    '<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Contents 4 0 R /Resources << /Font << /F1 5 0 R >> >> >>',
    `<< /Length ${text.length} >>\nstream\n${text}\nendstream`,
    '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>',
  ];
  let pdf = '%PDF-1.4\n';
  let index = `xref\n0 ${objects.length + 1}\n0000000000 65535 f \n`;
  for (const [position, object] of objects.entries()) {
    index += `${String(pdf.length).padStart(10, '0')} 00000 n \n`;
    pdf += `${position + 1} 0 obj\n${object}\nendobj\n`;
  }
  const trailer = `trailer\n<< /Size ${objects.length + 1} /Root 1 0 R >>\nstartxref\n${pdf.length}\n%%EOF\n`;
  return Buffer.from(pdf + index + trailer);
}
