import './counters';
import './login';
import './platform';
import './player';
import './shop';
import './storage';
import './tasks';
