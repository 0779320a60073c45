/*
 * Mounts the docs page with its texts; without a root element nothing happens.
 */
import "../src/styles/shared.css";
import "./site.css";
import { DocsPage } from "../src/docs/DocsPage";
import texts from "../src/docs/DocsPage?texts";
import { mountSitePage } from "./mount";

const root = document.getElementById("root");
if (root) void mountSitePage(root, <DocsPage />, texts);
