/*
 * Runs `plainTexts` over two files at a time: a fixed one with translated texts, and a snippet.
 * The first teaches which places people read, the second is judged by that, and the texts found
 * must match in order.
 */
import { expect, test } from "vitest";
import { plainTexts } from "./plain-texts.ts";

/**
 * Marks the attribute `hint`, the field `label` and the first argument of `UI_showSnackbar` as
 * read by people. That is why the lower-case `hint="optional"` below is found and `type="number"`
 * is not. It adds no finding itself.
 */
const translated = `
  const text = I18N_pickCurrent({ enGB: "Written out" });
  const options = [{ value: "a", label: I18N_pickCurrent({ enGB: "First" }) }];
  UI_showSnackbar(I18N_translate("common.saved"));
  const field = <Field hint={isEmpty ? I18N_pickCurrent({ enGB: "Required" }) : ""}>{text} · {5} %</Field>;`;

test.each([
  ['<button className="Main">Add a photo</button>', ["Add a photo"]],
  ["<p>{count > 0 ? count + ' photos' : 'none'}</p>", ["photos", "none"]],
  ['<Tile key="Photo" caption="Photo" />', ["Photo"]],
  ['<Field hint="optional" type="number" />', ["optional"]],
  ['[{ value: "Any", label: "None" }]', ["None"]],
  ['UI_showSnackbar(isSent ? "Sent" : text)', ["Sent"]],
  ['log("Photo added", { tags: { context: "Photo page" } })', []],
  ['const title = () => "Your photos"', ["Your photos"]],
  [
    `html\`<p class="a">Add <img alt="Photo" title=\${isOpen ? "Less" : text}></p>\``,
    ["Less", "Add", "Photo"],
  ],
  [
    "I18N_pickCurrent({ enGB: isOne ? 'Photo' : 'Photos' })",
    ["I18N_pickCurrent({ enGB: isOne ? 'Photo' : 'Photos' })"],
  ],
])("of %s people would read %j in English", (code, texts) => {
  const found = plainTexts([
    ["pages/translated.tsx", translated],
    ["pages/new.tsx", code],
  ]);
  expect(found.map(({ text }) => text)).toEqual(texts);
});
