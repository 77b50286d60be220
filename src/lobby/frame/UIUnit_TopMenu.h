#pragma once
#include "app/ui/UIBase.h"

// The bar at the top of the lobby's screens: the way back, the title, the currencies and the quick menu.
class UIUnit_TopMenu : public UIBase {};
