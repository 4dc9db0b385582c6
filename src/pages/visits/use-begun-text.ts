import { useEffect, useRef, useState } from "react";
import { whenHidden } from "../../app-core/when-hidden.ts";
import { simpleError } from "../../base/log/crash-report.ts";
import { fromHere } from "../../router/from-here.ts";

export type BegunText = {
  read(saved: string): Promise<string | undefined>;
  keep(text: string, saved: string): Promise<unknown>;
  forget(): Promise<unknown>;
};

const pause = 500;

/** The text of a page on which one is written. The device keeps it until people leave the page: the app may end meanwhile. */
export function useBegunText(entry: BegunText, saved: string) {
  const [begun] = useState(entry); // the selection that it is about may be over before the page closes
  const [text, setText] = useState(saved);
  const onDevice = useRef(saved);

  // biome-ignore lint/correctness/useExhaustiveDependencies: once
  useEffect(() => {
    const isHere = fromHere();
    const show = (found: string | undefined) => {
      if (found === undefined) return;
      onDevice.current = found;
      // On a slow phone people may be typing already.
      setText((typed) => (typed === saved ? found : `${found}\n${typed}`));
    };
    begun.read(saved).then(show).catch(simpleError);
    return () => {
      // After a log-out the page is gone, too, but nobody has left it.
      if (!isHere() && onDevice.current !== saved) begun.forget().catch(simpleError);
    };
  }, []);

  // biome-ignore lint/correctness/useExhaustiveDependencies: only what people type
  useEffect(() => {
    const keep = () => {
      if (text === onDevice.current) return;
      onDevice.current = text;
      (text === saved ? begun.forget() : begun.keep(text, saved)).catch(simpleError);
    };
    const timer = setTimeout(keep, pause);
    const stop = whenHidden(keep);
    return () => {
      clearTimeout(timer);
      stop();
    };
  }, [text]);

  return [text, setText] as const;
}
