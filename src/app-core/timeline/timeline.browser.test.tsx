/*
 * Checks the timeline by what the browser lays out and the report subject by its attributes and
 * clicks. The rows are measured on the screen, because the joining line is made of one piece per
 * row and these must meet without a gap.
 */
import { expect, test, vi } from "vitest";
import { render } from "vitest-browser-react";
import { AppCore__ui__ReportSubject } from "./report-subject.tsx";
import { AppCore__ui__Timeline, AppCore__ui__TimelineItem } from "./timeline.tsx";
import { AppCore_timelinePosition } from "./timeline-position.ts";

const ann = { name: "Ann Lee", profileCircleColor: "red" } as const;

test("the lines of the rows join the circles from the first to the last", async () => {
  const { container } = await render(
    <AppCore__ui__Timeline>
      {[0, 1, 2].map((at) => (
        <AppCore__ui__TimelineItem key={at} position={AppCore_timelinePosition(at, 3)} belowCircle="Text" />
      ))}
    </AppCore__ui__Timeline>,
  );
  const boxes = (name: string) =>
    [...container.querySelectorAll(`.AppCore__ui__TimelineItem__${name}`)].map((element) =>
      element.getBoundingClientRect(),
    );
  // The first piece starts under the first circle, each next one starts where the one before
  // ended, and the last ends inside the last circle.
  const lines = boxes("line");
  const circles = boxes("circle");
  expect(circles[0]!.top - boxes("content")[0]!.top).toBe(15);
  expect(lines[0]!.top).toBe(circles[0]!.bottom);
  expect(lines[1]!.top).toBe(lines[0]!.bottom);
  expect(lines[2]!.top).toBe(lines[1]!.bottom);
  expect(lines[2]!.bottom).toBeGreaterThan(circles[2]!.top);
  expect(lines[2]!.bottom).toBeLessThan(circles[2]!.bottom);
  // The middle of every circle lies half a pixel right of the line's left edge.
  for (const { left, width } of circles) expect(left + width / 2).toBe(lines[0]!.left + 0.5);
});

test("one row alone has no line, and a person goes before an icon", async () => {
  expect(AppCore_timelinePosition(0, 1)).toBe("only-child");
  // In order: a person together with an icon, a known icon, a name missing from the icon table,
  // and nothing at all.
  const items = [{ profile: ann, icon: "cube" }, { icon: "cube" }, { icon: "star" }, {}];
  const { container } = await render(
    items.map((item: any, at) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: the places stay
      <AppCore__ui__TimelineItem key={at} position="only-child" {...item} />
    )),
  );
  const circles = [...container.querySelectorAll(".AppCore__ui__TimelineItem__circle > *")];
  // The person wins over the cube in the first row. The last two rows fall back to a plain circle
  // that has neither attribute, hence null.
  expect(circles.map((circle) => circle.getAttribute("icon-name") ?? circle.getAttribute("name"))).toEqual([
    "Ann Lee",
    "timeline-cube",
    null,
    null,
  ]);
  // The piece of line stays in the markup for "only-child"; the style sheet hides it.
  const line = container.querySelector(".AppCore__ui__TimelineItem__line")!;
  expect(getComputedStyle(line).display).toBe("none");
});

test("the subject of a report can be opened where its screen says so", async () => {
  const onClick = vi.fn();
  const subject = {
    unitName: "Pump 7",
    imageUrl: "a",
    deps: { language: "en-GB" },
    // Stands in for the cache and draws at once, so "a" arrives as "cached-a".
    withCachedImageUrl: (url: any, draw: any) => draw(`cached-${url}`),
  };
  const { container, rerender } = await render(<AppCore__ui__ReportSubject {...subject} compact={false} />);
  // Looked up on each call, since adding `onClick` changes the wrapper from a div to a button and
  // the tile is then a new element.
  const tile = () => container.querySelector("quelby-report-subject")!;
  expect([tile().getAttribute("image-url"), tile().getAttribute("compact")]).toEqual(["cached-a", null]);
  expect(container.querySelector(".clickable")).toBe(null);
  await rerender(<AppCore__ui__ReportSubject {...subject} compact onClick={onClick} />);
  expect(tile().getAttribute("compact")).toBe("");
  container.querySelector<HTMLElement>(".clickable")!.click();
  expect(onClick).toHaveBeenCalledTimes(1);
});
