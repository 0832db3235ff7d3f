/**
 * Makes one PDF of several, in their order. It knows only what the browser writes: numbered objects without gaps, a
 * plain table of their places, and no structure beyond the pages.
 */
export function joinPdfs(pdfs: readonly Uint8Array[]): Uint8Array {
  const parts = pdfs.map(readPdf);
  const [first] = parts;
  // An empty list gives an empty array. A single PDF comes back as it is, but it has been parsed
  // by then and throws if that fails.
  if (!first || parts.length === 1) return pdfs[0] ?? new Uint8Array();

  const total = parts.reduce((sum, { objects }) => sum + objects.length, 0);
  // Two new objects follow the copied ones: for PDFs of 5 and 7 objects, the page tree is number
  // 13 and the catalog 14.
  const [pages, catalog] = [total + 1, total + 2];
  const chunks: Buffer[] = [];
  const places: number[] = [];
  let length = 0;
  const write = (chunk: Buffer) => {
    chunks.push(chunk);
    length += chunk.length;
  };
  const begin = () => {
    // Noted before the header is written, so the table points at the header; the count of places
    // is then the object's number.
    places.push(length);
    write(text(`${places.length} 0 obj\n`));
  };

  write(text('%PDF-1.4\n'));
  const roots: number[] = [];
  for (const { objects, root } of parts) {
    const before = places.length;
    roots.push(before + root);
    for (const [index, { head, rest }] of objects.entries()) {
      // After a first PDF of 5 objects, `3 0 R` becomes `8 0 R`. The rest stays untouched, since a
      // stream's bytes could look like a reference by chance.
      const moved = head.replace(/\b(\d+) 0 R\b/g, (_, number) => `${Number(number) + before} 0 R`);
      begin();
      // Each PDF's own page tree becomes a branch of the joint one, so it needs a parent.
      write(text(index + 1 === root ? moved.replace('/Type /Pages', `/Type /Pages\n/Parent ${pages} 0 R`) : moved));
      write(rest);
    }
  }
  const count = parts.reduce((sum, part) => sum + part.count, 0);
  begin();
  write(text(`<</Type /Pages\n/Kids [${roots.map((root) => `${root} 0 R`).join(' ')}]\n/Count ${count}>>\nendobj\n`));
  begin();
  write(text(`<</Type /Catalog\n/Pages ${pages} 0 R\n/ViewerPreferences <</DisplayDocTitle true>>>>\nendobj\n`));

  // The format wants entries of exactly 20 bytes, so the space before the line break counts.
  const table = places.map((place) => `${String(place).padStart(10, '0')} 00000 n \n`).join('');
  const size = places.length + 1;
  const start = length;
  write(text(`xref\n0 ${size}\n0000000000 65535 f \n${table}`));
  // The first PDF's objects keep their numbers, so its info number holds without a shift.
  write(
    text(`trailer\n<</Size ${size}\n/Root ${catalog} 0 R\n/Info ${first.info} 0 R>>\nstartxref\n${start}\n%%EOF\n`),
  );
  return Buffer.concat(chunks);
}

/** An object's values, in which others are named by number, and what follows them: a stream, or only its end. */
type PdfObject = { head: string; rest: Buffer };
type PdfParts = { objects: PdfObject[]; root: number; count: number; info: number };

function readPdf(pdf: Uint8Array): PdfParts {
  const bytes = Buffer.from(pdf.buffer, pdf.byteOffset, pdf.byteLength);
  const end = bytes.subarray(-100).toString('latin1');
  const tableAt = numberIn(end, /startxref\s+(\d+)/);
  const table = bytes.subarray(tableAt).toString('latin1');
  // The free entry 0 ends in `f` and is passed over, so object n stands at index n - 1.
  const places = [...table.matchAll(/^(\d{10}) \d{5} n/gm)].map(([, place]) => Number(place));
  // Objects needn't lie in the order of their numbers. Sorted by place, each ends where the next
  // begins, and the last one at the table.
  const inFile = [...places, tableAt].sort((a, b) => a - b);
  const next = new Map(inFile.map((place, index) => [place, inFile[index + 1]]));
  const objects = places.map((place) => readObject(bytes.subarray(place, next.get(place))));

  const catalog = objects[numberIn(table, /\/Root (\d+) 0 R/) - 1]?.head ?? '';
  const root = numberIn(catalog, /\/Pages (\d+) 0 R/);
  const count = numberIn(objects[root - 1]?.head ?? '', /\/Count (\d+)/);
  return { objects, root, count, info: numberIn(table, /\/Info (\d+) 0 R/) };
}

function readObject(bytes: Buffer): PdfObject {
  // Drops the old `n 0 obj` line; joining writes a new one.
  const start = bytes.indexOf('\n') + 1;
  const stream = bytes.indexOf('>> stream\n');
  const split = stream < 0 ? bytes.lastIndexOf('endobj') : stream;
  return { head: bytes.subarray(start, split).toString('latin1'), rest: bytes.subarray(split) };
}

function numberIn(source: string, pattern: RegExp): number {
  const found = pattern.exec(source)?.[1];
  if (found === undefined) throw new Error('The browser wrote a PDF of another kind than expected.');
  return Number(found);
}

function text(written: string): Buffer {
  // One byte per character, so bytes read as text come back unchanged and lengths match places.
  return Buffer.from(written, 'latin1');
}
