import { createContext } from "react";

/** The path of the page that is shown, without its query. */
export const PagePath = createContext("");
