import './badges';
