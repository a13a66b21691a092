// Components that layouts name and no code asks for: a layout finds them once their modules are loaded.
import './ani/ComPlayHorn';
import './batch/LayeredBatchingRootRenderer';
import './batch/MultiSprite';
import './button/ComColorMaskComponent';
import './button/TransmitTouch';
import './mesh/MotionTrail';
import './mesh/RadarChart';
import './MyMask';
