import { notBuilt } from "../base/not-built.ts";
import { missingPage } from "../frame/missing-page.tsx";

export const Todo_ToDoPage = missingPage(notBuilt("Todo_ToDoPage", "todo"));
