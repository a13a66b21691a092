// Components that layouts name and no code asks for: a layout finds them once their modules are loaded.
import './ani/ComPlayHorn';
import './button/ComColorMaskComponent';
import './button/TransmitTouch';
import './mesh/MotionTrail';
import './mesh/RadarChart';
import './MyMask';
