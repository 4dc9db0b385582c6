/*
 * Holds a sample of each type of flow element and builds elements for tests from them.
 * `testElement` looks the sample up by type, uses the type as the id and lays the caller's fields
 * over it. The `satisfies` clause demands an entry for each member of the `FlowElement` union, so
 * a type added there fails to compile until it has a sample here.
 */
import type { FlowElement } from "../../engine/model.ts";

/**
 * Gives the ids "red", "green" and "blue". Several samples share this one array, so a test that
 * changed it in place would change it for the others too.
 */
const choices = ["Red", "Green", "Blue"].map((label) => ({ id: label.toLowerCase(), label }));
const pictures = choices.map((choice) => ({ ...choice, url: "res/category_icons/generic.png" }));

/** One element of each type, for tests and for `/e2e/elements.html`. */
export const testElements = {
  "yes-no": { type: "yes-no", label: "Is the gate closed?", required: true },
  number: { type: "number", label: "Pressure", unitOfMeasurement: "bar" },
  radio: { type: "radio", label: "Colour of the lamp", choices },
  checkbox: { type: "checkbox", label: "Lamps that work", choices },
  "image-select": { type: "image-select", label: "Lamps to replace", choices: pictures, size: "small" },
  dropdown: { type: "dropdown", label: "Colour of the buoy", choices, maxChoices: 1 },
  photo: { type: "photo", label: "The harbour wall", kind: "any", allowGallerySelection: true },
  confirmation: { type: "confirmation", label: "I wear a life jacket" },
  "text-capture": { type: "text-capture", label: "Remarks", multipleLines: true },
  datetime: { type: "datetime", label: "High water", selectType: "datetime" },
  signature: { type: "signature", label: "Signed by the harbour master" },
  "files-select": { type: "files-select", label: "Papers", uploadLimit: 2 },
  "unit-select": { type: "unit-select", label: "Cranes in use", unitTypes: [1] },
  flow: { type: "flow", label: "Check a crane", procedure: 1, workflow: 2 },
  section: { type: "section", label: "Lower deck", steps: [] },
  calculation: { type: "calculation", label: "Mean pressure", formula: { type: "constant", constant: 2 } },
  "image-content": { type: "image-content", label: "The old pier", url: "res/category_icons/generic.png" },
  "text-content": {
    type: "text-content",
    label: "Mind the step",
    sanitizedHTML: "<p>It is <b>wet</b>.</p>",
    displayType: "warning",
  },
  "video-content": { type: "video-content", label: "How to moor", url: "https://media.example/moor.mp4" },
  link: { type: "link", label: "Tide table", url: "https://tides.example/" },
} satisfies { [Type in FlowElement["type"]]: Omit<Extract<FlowElement, { type: Type }>, "id"> };

/**
 * All fields are optional, so a test names just those it is about and the sample supplies the
 * rest.
 */
type Fields<Type extends FlowElement["type"]> = Partial<Extract<FlowElement, { type: Type }>>;

/** The test element of that type under its type as its id, with some fields of its own. */
export function testElement<Type extends FlowElement["type"]>(type: Type, own: Fields<Type> = {}) {
  // Later spreads win: `testElement("number", { min: 3 })` keeps the label "Pressure" and gains
  // `min`, and an `id` among the own fields replaces the type. The copy is shallow, so nested
  // arrays are still those of the sample.
  return { id: type, ...testElements[type], ...own } as unknown as Extract<FlowElement, { type: Type }>;
}
