import './counters';
import './login';
import './player';
import './storage';
