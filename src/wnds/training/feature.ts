/*
 * Loads the badges and lessons for their side effects and hands the training window to the page
 * registry, through which WndTrainingHandlePage closes it without importing it.
 */
import './badges';
import './lessons';
import { pages } from '../utils/pages';
import { WndSpecializedTraining } from './WndSpecializedTraining';

pages.specialTraining.bring(WndSpecializedTraining);
