/** True in builds made for developing and testing; release builds drop whatever stands behind it. */
declare const DEVELOPMENT: boolean;
