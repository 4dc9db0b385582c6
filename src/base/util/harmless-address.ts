/** Links of these kinds run code in the app, or show a page of their own making as if it were the app's. */
const harmful = ["javascript:", "data:", "vbscript:"];

/** Whether a link may lead there. The address comes from other people. */
export function Util_isHarmlessAddress(url: string): boolean {
  try {
    return !harmful.includes(new URL(url, location.href).protocol);
  } catch {
    return false;
  }
}
