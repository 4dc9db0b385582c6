/** Also takes a name that nothing closes, to the end of its line: else each "{%:" in it would search there again. */
const named = /\{%:([^}\r\n]+)(\}?)/g;

/** Puts each argument as it stands into the first "{%}" that is left. */
export function fillInOrder(text: string, args: readonly (string | number)[]): string {
  return args.reduce<string>((filled, arg) => filled.replace("{%}", () => String(arg)), text);
}

/** Cuts a text at its named placeholders: text, name, text, name, … text. */
export function splitAtNames(text: string): string[] {
  const pieces: string[] = [];
  let end = 0;
  for (const { 0: placeholder, 1: name = "", 2: isClosed, index } of text.matchAll(named)) {
    if (!isClosed) continue;
    pieces.push(text.slice(end, index), name);
    end = index + placeholder.length;
  }
  return [...pieces, text.slice(end)];
}

export function namesInText(text: string): string[] {
  return splitAtNames(text).filter((_, index) => index % 2 === 1);
}
