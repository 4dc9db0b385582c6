import type { InfoPill } from "../../../../storage/rows/unit-report.ts";

/** The pills with the answer where they show it. */
export function PF_fillInfoPills(pills: readonly InfoPill[], value: unknown): InfoPill[] {
  return pills.map((pill) => ({
    ...pill,
    content: pill.content.map((item) => (item.type === "value" ? { ...item, value } : { ...item })),
  }));
}
