#pragma once
#include "lobby/rewards/CanvasUnit_CommonReward.h"

// Shows only the picture of goods or of an item: the cell has no box, no count and no buttons.
template <class Shown>
void ShowBareReward(CanvasUnit_CommonReward& cell, const Shown& shown)
{
    cell.SetData(&shown);
    cell.ShowBG(false);
    cell.ShowCount(false);
    cell.SetActiveDetailButton(false);
    cell.EnableButton(false);
}
