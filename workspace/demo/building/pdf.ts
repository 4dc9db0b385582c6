/** A page with lines of text, as small as a viewer accepts. */
export function pdfOf([title = "", ...lines]: string[]): string {
  // Brackets delimit a string in PDF and the backslash escapes, so all three get a backslash in
  // front.
  const show = (line: string) => `(${line.replace(/[()\\]/g, "\\$&")}) Tj`;
  const text = ["BT /B 18 Tf 50 780 Td", show(title), "/R 12 Tf 0 -34 Td 20 TL"];
  // Each T* moves down by the 20 points that TL has set; long lines are not wrapped.
  const stream = [...text, ...lines.map((line) => `${show(line)} T*`), "ET"].join("\n");
  const font = (name: string) => `<</Type/Font/Subtype/Type1/BaseFont/${name}/Encoding/WinAnsiEncoding>>`;
  // The position in this list is the object's number, and references such as "4 0 R" rely on it,
  // so the order must stay.
  const objects = [
    "<</Type/Catalog/Pages 2 0 R>>",
    "<</Type/Pages/Kids[3 0 R]/Count 1>>",
    "<</Type/Page/Parent 2 0 R/MediaBox[0 0 595 842]/Contents 4 0 R/Resources<</Font<</R 5 0 R/B 6 0 R>>>>>>",
    `<</Length ${stream.length}>>stream\n${stream}\nendstream`,
    font("Helvetica"),
    font("Helvetica-Bold"),
  ];
  let file = "%PDF-1.4\n";
  const offsets = objects.map((object, index) => {
    // The offset is taken before the object is appended. Counting characters matches the bytes as
    // long as the text is ASCII.
    const offset = file.length;
    file += `${index + 1} 0 obj${object}endobj\n`;
    return `${String(offset).padStart(10, "0")} 00000 n \n`;
  });
  // One more than the objects, for the free entry 0 that opens the table.
  const size = objects.length + 1;
  const table = `xref\n0 ${size}\n0000000000 65535 f \n${offsets.join("")}`;
  return `${file}${table}trailer<</Size ${size}/Root 1 0 R>>\nstartxref\n${file.length}\n%%EOF\n`;
}
