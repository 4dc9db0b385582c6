const named = /\{%:([^}\r\n]+)\}/;

/** Puts each argument as it stands into the first "{%}" that is left. */
export function fillInOrder(text: string, args: readonly (string | number)[]): string {
  return args.reduce<string>((filled, arg) => filled.replace("{%}", () => String(arg)), text);
}

/** Cuts a text at its named placeholders: text, name, text, name, … text. */
export function splitAtNames(text: string): string[] {
  return text.split(named);
}

export function namesInText(text: string): string[] {
  return splitAtNames(text).filter((_, index) => index % 2 === 1);
}
