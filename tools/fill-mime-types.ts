// Fills the table of MIME types from the public database: `npx tsx tools/fill-mime-types.ts`.
// The table's own keys say which extensions it has.
import { readFileSync, writeFileSync } from "node:fs";
import json from "mime-db/db.json" with { type: "json" };

const table = "src/base/files/mime-types.json";

/** What the app's counterparts expect, whatever the database says. */
const fixed: Record<string, string> = {
  ".txt": "text/plain",
  ".rtf": "application/rtf",
  ".csv": "text/csv",
  ".pdf": "application/pdf",
  ".ppt": "application/vnd.ms-powerpoint",
  ".pptx": "application/vnd.openxmlformats-officedocument.presentationml.presentation",
  ".doc": "application/msword",
  ".docx": "application/vnd.openxmlformats-officedocument.wordprocessingml.document",
  ".xls": "application/vnd.ms-excel",
  ".xlsx": "application/vnd.openxmlformats-officedocument.spreadsheetml.sheet",
  ".aif": "audio/x-aiff",
  ".mp3": "audio/mpeg",
  ".wav": "audio/wav",
  ".zip": "application/x-zip-compressed",
  ".gz": "application/x-gzip",
  ".mov": "video/quicktime",
  ".mp4": "video/mp4",
  ".avi": "video/x-msvideo",
  ".jpg": "image/jpeg",
  ".jpeg": "image/jpeg",
  ".png": "image/png",
  ".AAC": "audio/aac",
  ".AddIn": "text/xml",
  ".ADT": "audio/vnd.dlna.adts",
  ".ADTS": "audio/aac",
  ".dtsConfig": "text/xml",
  ".IVF": "video/x-ivf",
  ".searchConnector-ms": "application/windows-search-connector+xml",
  ".SSISDeploymentManifest": "text/xml",
  ".WLMP": "application/wlmoviemaker",
  ".XOML": "text/plain",
  ".webarchive": "application/x-safari-webarchive",
};

const database = json as Record<string, { source?: string; extensions?: string[] }>;
const trust = [undefined, "nginx", "apache", "iana"];

/** Of several types with the extension, the best registered one; of equals the last, which is the more telling. */
function typeOf(extension: string): string {
  const bare = extension.slice(1).toLowerCase();
  const candidates = Object.entries(database).filter(([, { extensions }]) => extensions?.includes(bare));
  const byTrust = candidates.sort(([, a], [, b]) => trust.indexOf(a.source) - trust.indexOf(b.source));
  return byTrust.at(-1)?.[0] ?? "application/octet-stream";
}

const extensions = Object.keys(JSON.parse(readFileSync(table, "utf8")));
const rows = extensions.map((extension) => [extension, fixed[extension] ?? typeOf(extension)]);
writeFileSync(table, `${JSON.stringify(Object.fromEntries(rows), null, 2)}\n`);
