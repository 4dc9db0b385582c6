/*
 * Draws the widget of each element type in `testElements` into one page, one under another, each
 * staged from its own test element.
 */
import { createRoot } from "react-dom/client";
import { testElement, testElements } from "../src/app-core/flow/test-elements.ts";
import { stageWidget } from "../src/app-core/flow/test-stage.tsx";
import type { WidgetServices } from "../src/app-core/flow/widget-contract.ts";
import type { FlowElement } from "../src/engine/model.ts";

const types = Object.keys(testElements) as FlowElement["type"][];
/**
 * No cache here: an address is drawn at once as a path from the root, so `a.png` becomes `/a.png`.
 */
const services: Partial<WidgetServices> = {
  withCachedImageUrl: (address, render) => <>{render(`/${address}`)}</>,
};

createRoot(document.getElementById("questions")!).render(
  types.map((type) => <div key={type}>{stageWidget(testElement(type), { services }).widget}</div>),
);
