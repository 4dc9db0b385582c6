/*
 * Lists what is wrong with an answer and gives the block the id that messagesDomId makes from the
 * element id in the FramedElement context; without such an id the block has none.
 */
import { useContext } from "react";
import { classNames } from "../class-names.ts";
import { FramedElement, messagesDomId } from "./element-names.ts";
import "./element.css";

type Props = { validationMessages: string[]; inline?: boolean };

/** What is wrong with an element's answer. */
export function Flow_ValidationMessages({ validationMessages, inline }: Props) {
  const elementId = useContext(FramedElement);
  // Without messages there is no block at all, not an empty one.
  if (!validationMessages.length) return null;
  return (
    <div
      className="AppCore__flow__ExecutionElement__validation-messages"
      id={elementId === null ? undefined : messagesDomId(elementId)}
    >
      {validationMessages.map((message) => (
        <div
          key={message}
          className={classNames("AppCore__flow__ExecutionElement__validation-message", inline && "inline")}
        >
          {message}
        </div>
      ))}
    </div>
  );
}
