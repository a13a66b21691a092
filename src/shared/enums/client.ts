// Settings of the client. They are plain numbers, read by name; tests may change them.

export const E_GameClientConfig = {
  UseUIPacker: 0, // 1: the interface's pictures come packed in atlases
  UIPacketSize: 0, // number of these atlases
  DesignWidth: 750,
  DesignHeight: 1334,
  DesignAutoRotate: 0,
  WndUnVisibleCount: 8,
  FPS: 60,
  DT: 1000 / 60, // ms, for animations that are given no step
  SkeletonDt: 1000 / 30, // ms, for skeletons without a length of their own
  LogResMemorySize: 1, // switches the next three
  LogDynamicImageSize: 0,
  LogAniMemorySize: 0,
  LogSkeletonMemorySize: 0,
  LogPrefabMemorySize: 0,
  ResImageSizeRedLine: 58720256, // pixels in memory above which unused pictures are released
  NoUseServer: 0,
};
