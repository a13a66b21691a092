/*
 * Builds the tabs that narrow a list to one camp, and hands the chosen camp to the caller.
 */
import type { SceneNode } from '../../engine';
import { E_HeroCamp } from '../../shared/enums';
import { Tabs } from '../kit/Tabs';

/**
 * The numbers become part of the button names, and 0 must come out falsy.
 */
const CAMPS = [0, E_HeroCamp.Fighter, E_HeroCamp.Exorcist, E_HeroCamp.Magician];

/** Tabs "select_all" and "selected_team_1" to "_3"; 0 stands for all camps. */
export const campTabs = (box: SceneNode, chosen: (camp: number) => unknown): Tabs<number> =>
  new Tabs(
    box,
    CAMPS.map((camp) => ({ key: camp, button: camp ? `selected_team_${camp}` : 'select_all' })),
    0,
    chosen,
  );
