/** A record as it travels: its dates are texts. */
export type Sent<Value> = Value extends Date
  ? string
  : Value extends object
    ? { [Field in keyof Value]: Sent<Value[Field]> }
    : Value;
