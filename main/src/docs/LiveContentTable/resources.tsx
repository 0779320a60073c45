/*
 * Shows the shared resource chart, passing it the guide's resourceUpdateComing.
 */
import { ResourceChart } from "../../resources/ResourceChart";
import { resourceUpdateComing } from "./coming";

export const Resources = () => <ResourceChart coming={resourceUpdateComing} />;
