/** Where a file of the demo data lies, such as a film that no few lines can draw. */
export const demoFilePath = (name: string): URL => new URL(name, import.meta.url);
