/**
 * Asks for the flag alone, so different kinds of records fit.
 */
export function isDeletedRecord({ isDeleted }: { isDeleted: boolean }): boolean {
  return isDeleted;
}
