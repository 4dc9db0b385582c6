import { Util_decimalText } from "../../base/util/texts.ts";
import { User_locale } from "../../session/user.ts";

const units = ["", " KB", " MB", " GB"];

/** A size in two or three digits: "5.2 MB". */
export function UI_formatFileSize(bytes: number): string {
  if (bytes <= 1000) return `${bytes} B`;
  const unit = Math.min(Math.floor((String(bytes).length - 1) / 3), units.length - 1);
  const value = bytes / 1000 ** unit;
  const rounded = value.toPrecision(value < 100 ? 2 : 3);
  // 99.9 is rounded to "1.0e+2".
  return (
    Util_decimalText(rounded.includes("e") ? String(Number(rounded)) : rounded, User_locale()) + units[unit]!
  );
}

/** A size in whole kilobytes, or in megabytes and more with one decimal. */
export function AppCore_formatBytes(bytes: number): string {
  if (bytes < 1000) return `${bytes} BYTES`;
  const kilobytes = bytes / 1000;
  if (kilobytes < 1000) return `${Math.floor(kilobytes)} KB`;
  const megabytes = kilobytes / 1000;
  const [value, unit] = megabytes < 1000 ? [megabytes, "MB"] : [megabytes / 1000, "GB"];
  return `${Util_decimalText(value.toFixed(1), User_locale())} ${unit}`;
}
