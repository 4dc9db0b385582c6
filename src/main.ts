import "./shared/register.ts";
import { App_main } from "./shell/start/main.ts";

App_main();
