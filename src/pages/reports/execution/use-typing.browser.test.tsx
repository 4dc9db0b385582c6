import { useRef } from "react";
import { expect, test } from "vitest";
import { userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { settled } from "../../../../test/settled.ts";
import { useTyping } from "./use-typing.ts";

function Page({ type }: { type: string }) {
  const root = useRef<HTMLDivElement>(null);
  const isTyping = useTyping(root, true);
  return (
    <div ref={root}>
      <input type={type} />
      {!isTyping && <footer />}
    </div>
  );
}

test.each([
  ["text", false],
  ["number", false],
  ["checkbox", true],
  ["radio", true],
])("with the focus in a %s the footer shows: %s", async (type, isShown) => {
  const { container } = await render(<Page type={type} />);
  await userEvent.click(container.querySelector("input")!);
  await settled();
  expect(!!container.querySelector("footer")).toBe(isShown);
});
