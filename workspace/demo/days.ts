/** A moment some days from today, such as `at(-1, "08:30")` for yesterday morning. */
export function at(days: number, time: string): string {
  const [hours = 0, minutes = 0] = time.split(":").map(Number);
  const date = new Date();
  date.setDate(date.getDate() + days);
  date.setHours(hours, minutes, 0, 0);
  return date.toISOString();
}
