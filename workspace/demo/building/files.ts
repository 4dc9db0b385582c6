/*
 * Makes file records for demo documents and turns such records into the content of posts.
 * Drawings, PDFs and CSV files carry their content as text and get their size from it. A film
 * carries only the name of a file on disk, whose size is read as soon as the record is made, so a
 * missing film throws at that point.
 */
import { statSync } from "node:fs";
import { fileAddress } from "../../areas/file-address.ts";
import type { FileRecord } from "../../records.ts";
import { at } from "../days.ts";
import { demoFilePath } from "../files/path.ts";
import { pdfOf } from "./pdf.ts";

/**
 * The extension starts at the last dot, so "sheet.v2.pdf" gives ".pdf"; fileName has to contain a
 * dot.
 */
const file = (
  fileId: string,
  fileName: string,
  mimeType: string,
  text: string,
  days: number,
): FileRecord => ({
  fileId,
  fileName,
  extension: fileName.slice(fileName.lastIndexOf(".")),
  mimeType,
  fileSizeInBytes: Buffer.byteLength(text),
  createdAt: at(days, "09:00"),
  status: "complete",
  text,
});

/** A drawing in place of a photograph. */
export const drawing = (fileId: string, svg: string): FileRecord =>
  file(fileId, `${fileId}.svg`, "image/svg+xml", svg, -60);

/**
 * The first of the lines becomes the title of the page.
 */
export const pdf = (fileId: string, fileName: string, days: number, lines: string[]): FileRecord =>
  file(fileId, fileName, "application/pdf", pdfOf(lines), days);

/**
 * Each line ends with CRLF, the last one too. Lines are written as they come, so a cell that
 * contains a comma has to be quoted by the caller.
 */
export const csv = (fileId: string, fileName: string, days: number, lines: string[]): FileRecord =>
  file(fileId, fileName, "text/csv", `${lines.join("\r\n")}\r\n`, days);

/** A short film, which lies beside the demo data. */
export const film = (fileId: string, fileName: string, days: number, demoFile: string): FileRecord => ({
  fileId,
  fileName,
  extension: ".mp4",
  mimeType: "video/mp4",
  fileSizeInBytes: statSync(demoFilePath(demoFile)).size,
  createdAt: at(days, "15:30"),
  status: "complete",
  demoFile,
});

/** What a post says of its file. */
export const fileContent = ({ fileId, fileName, mimeType, fileSizeInBytes }: FileRecord) => ({
  contentType: "file" as const,
  title: fileName,
  url: fileAddress(fileId),
  mimeType,
  fileSizeInBytes,
});

/**
 * The thumbnail is the same address with a query added, so no second file record is needed.
 */
export const photoContent = ({ fileId, fileSizeInBytes }: FileRecord, title: string) => ({
  contentType: "photo" as const,
  title,
  url: fileAddress(fileId),
  thumbnail: `${fileAddress(fileId)}?thumbnail=true`,
  fileSizeInBytes,
});
