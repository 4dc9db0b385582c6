/*
 * Builds form questions, optional unless their fields say otherwise, and the option lists that are
 * spread into them.
 */
import type { Synced } from "../../records.ts";

type Question = Synced<"forms">["questions"][number];

export const question = (
  id: number,
  type: Question["type"],
  label: string,
  fields: Partial<Question> = {},
): Question => ({
  id,
  type,
  label,
  mandatory: false,
  validation: {},
  ...fields,
});

/**
 * Ids and positions count from 1, so a label put in between renumbers those after it.
 */
export const options = (...labels: string[]) => ({
  dataSources: labels.map((label, index) => ({ id: index + 1, label, position: index + 1, data: {} })),
});
