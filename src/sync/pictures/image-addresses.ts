/*
 * Collects the picture addresses that units, process flows and flow sections refer to. A list that
 * is null or undefined gives an empty result. Units and flows drop empty addresses, while those of
 * process flows pass through I18N_slug and are not filtered. Duplicates go only for flows, so
 * other callers must expect them.
 */
import { Flow_allElements } from "../../engine/all-elements.ts";
import type { FlowSection } from "../../engine/model.ts";
import { I18N_slug } from "../../i18n/translate.ts";
import type { ProcessFlow } from "../../storage/rows/process-flow.ts";

type Listed<Row> = readonly Row[] | null | undefined;

export function Imag_unitImageUrls(units: Listed<{ data?: { image?: string | null } | null }>): string[] {
  return present((units ?? []).map(({ data }) => data?.image));
}

export function Imag_processFlowImageUrls(processFlows: Listed<Pick<ProcessFlow, "questions">>): string[] {
  return (processFlows ?? [])
    .flatMap(({ questions }) => questions)
    .filter(({ type }) => type === "display-image")
    .flatMap(({ options }) => (options.sources ?? []) as { url: string }[])
    .map(({ url }) => I18N_slug(url));
}

/** The pictures of flows, each address once. */
export function Imag_workflowImageUrls(flows: Listed<FlowSection>): string[] {
  const addresses = (flows ?? []).flatMap(Flow_allElements).flatMap((element) => {
    if (element.type === "image-content") return [element.url];
    if (element.type === "image-select") return element.choices.map(({ url }) => url);
    return [];
  });
  // Empty ones are dropped first; the Set then keeps the first of each in order: a, b, a,
  // undefined becomes a, b.
  return [...new Set(present(addresses))];
}

/** A picture that is part of the app itself. */
export const Imag_isAppImage = (address: string): boolean => address.startsWith("shared/images");

const present = (addresses: (string | null | undefined)[]): string[] =>
  addresses.filter((address): address is string => Boolean(address));
