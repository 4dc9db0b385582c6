import { type RefObject, useEffect, useState } from "react";

/** Whether a text field has the focus, and with it the keyboard the room at the foot of the screen. */
export function useTyping(root: RefObject<HTMLElement | null>, hasTouchKeyboard: boolean): boolean {
  const [isTyping, setIsTyping] = useState(false);
  useEffect(() => {
    const page = root.current;
    if (!hasTouchKeyboard || !page) return;
    const follow = ({ type, target, relatedTarget }: FocusEvent) =>
      setIsTyping(isTextField(type === "focusin" ? target : relatedTarget));
    page.addEventListener("focusin", follow);
    page.addEventListener("focusout", follow);
    return () => {
      page.removeEventListener("focusin", follow);
      page.removeEventListener("focusout", follow);
    };
  }, [root, hasTouchKeyboard]);
  return isTyping;
}

function isTextField(focused: EventTarget | null): boolean {
  return focused instanceof Element && ["INPUT", "TEXTAREA"].includes(focused.tagName);
}
