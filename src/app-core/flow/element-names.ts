import { createContext } from "react";

/** The id of an element's frame. The page scrolls to it. */
export function Flow_elementDomId(elementId: string): string {
  return `element-dom-id-${elementId}`;
}

export const labelDomId = (elementId: string) => `${Flow_elementDomId(elementId)}-label`;
export const messagesDomId = (elementId: string) => `${Flow_elementDomId(elementId)}-messages`;

/** The id of the element whose frame stands around a label or a message. */
export const FramedElement = createContext<string | null>(null);

type Named = { elementId: string; validationMessages: string[] };

/** Ties a field, or a group of them, to the element's label and messages. */
export function Flow_fieldNames({ elementId, validationMessages }: Named) {
  const isInvalid = validationMessages.length > 0;
  return {
    "aria-labelledby": labelDomId(elementId),
    "aria-describedby": isInvalid ? messagesDomId(elementId) : undefined,
    "aria-invalid": isInvalid || undefined,
  };
}
