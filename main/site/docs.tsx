import "../src/styles/shared.css";
import "./site.css";
import { DocsPage } from "../src/docs/DocsPage";
import { mountSitePage } from "./mount";

const root = document.getElementById("root");
if (root) mountSitePage(root, <DocsPage />);
