import { type ChangeEvent, useLayoutEffect, useReducer, useState } from "react";
import { type TypedField, TypedText } from "./typed-text.ts";

/** Writes what people type when they pause or leave the field. Gives the properties that the field needs for it. */
export function useTypedText<Value>(field: TypedField<Value>) {
  const [, redraw] = useReducer((draws: number) => draws + 1, 0);
  const [typed] = useState(() => new TypedText(field, redraw));
  typed.field = field;
  useLayoutEffect(() => () => void typed.write(), [typed]);
  return {
    value: typed.text ?? field.toText(field.value),
    onFocus: () => typed.enter(),
    onChange: ({ target }: ChangeEvent<HTMLInputElement | HTMLTextAreaElement>) => typed.type(target.value),
    onBlur: () => void typed.leave(),
  };
}
