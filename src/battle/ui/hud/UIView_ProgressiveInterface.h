#pragma once
#include "app/ui/UIBase.h"

// Shows the announcements and cut-ins that lead through a match.
class UIView_ProgressiveInterface : public UIBase {};
