/** True in builds made for developing and testing; release builds drop whatever stands behind it. */
declare const DEVELOPMENT: boolean;
/** Of the release; it stands in assets/project.manifest. */
declare const VERSION: string;
