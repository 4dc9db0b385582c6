export type Layer = {
  /** Left out where people can only answer: Escape does nothing, and the device's Back leaves the page. */
  close?: () => void;
};

const layers: Layer[] = [];

/** The newest thing that lies over the page or is open in it: Escape and the device's Back are for it alone. */
export const topLayer = (): Layer | undefined => layers.at(-1);

/** For a page's own back button: it first closes what is open, such as a camera. Tells whether there was anything. */
export function closeTopLayer(): boolean {
  const layer = topLayer();
  layer?.close?.();
  return layer !== undefined;
}

/** Gives the function that takes the layer off the list again. */
export function addLayer(layer: Layer): () => void {
  if (layers.length === 0) document.addEventListener("keydown", onKeyDown);
  layers.push(layer);
  return () => {
    layers.splice(layers.indexOf(layer), 1);
    if (layers.length === 0) document.removeEventListener("keydown", onKeyDown);
  };
}

/** On the document: the focus may have been left nowhere by a button that went away. */
function onKeyDown(event: KeyboardEvent): void {
  if (event.key !== "Escape" || event.defaultPrevented) return;
  event.preventDefault();
  topLayer()?.close?.();
}
