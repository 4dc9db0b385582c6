/*
 * Runs the shared registration first, as imports are evaluated before App_main is called.
 */
import "./shared/register.ts";
import { App_main } from "./app/start/main.ts";

App_main();
