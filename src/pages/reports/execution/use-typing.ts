import { type RefObject, useEffect, useState } from "react";
import { afterPress } from "../../../app-core/ui/after-press.ts";

/** Whether a text field has the focus: the keyboard then takes the room at the foot of the screen. */
export function useTyping(root: RefObject<HTMLElement | null>, hasTouchKeyboard: boolean): boolean {
  const [isTyping, setIsTyping] = useState(false);
  useEffect(() => {
    const page = root.current;
    if (!hasTouchKeyboard || !page) return;
    const follow = ({ type, target, relatedTarget }: FocusEvent) => {
      const isText = isTextField(type === "focusin" ? target : relatedTarget);
      afterPress(() => setIsTyping(isText)); // the footer would come up under the finger
    };
    page.addEventListener("focusin", follow);
    page.addEventListener("focusout", follow);
    return () => {
      page.removeEventListener("focusin", follow);
      page.removeEventListener("focusout", follow);
    };
  }, [root, hasTouchKeyboard]);
  return isTyping;
}

const typedInto = ["text", "number", "search", "email", "tel", "url", "password"];

/** A checkbox brings up no keyboard. */
function isTextField(focused: EventTarget | null): boolean {
  if (focused instanceof HTMLInputElement) return typedInto.includes(focused.type);
  return focused instanceof HTMLTextAreaElement;
}
