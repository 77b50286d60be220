#pragma once
#include "engine/ui/ScrollGrid.h"

// The grid of fighters. Fill it with SetContents<CanvasUnit_SingleMatchFighter> and a list of FighterData.
using CanvasUnit_SingleMatchFighterScrollView = ScrollGrid;
