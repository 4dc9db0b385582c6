/** A piece of a sentence, as it is shown. */
type Emphasised = { text: string; isStrong: boolean };

/**
 * The pieces of a text with names in it: "{user} mentioned you in a *comment*". Names and what stands between stars are
 * emphasised. Each language puts its own words around the names.
 */
export function I18N_emphasise(
  text: string,
  names: { readonly [name: string]: string | null | undefined } = {},
): Emphasised[] {
  return text.split(/(\{\w+\}|\*[^*]+\*)/).flatMap((piece) => {
    if (piece === "") return [];
    if (!/^[{*]/.test(piece)) return { text: piece, isStrong: false };
    const inner = piece.slice(1, -1);
    return { text: piece.startsWith("{") ? (names[inner] ?? "") : inner, isStrong: true };
  });
}
