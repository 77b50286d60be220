#include "battle/ui/results/UIPage_InGameLoadingScreen.h"

#include "core/diagnostics/NotBuilt.h"

REGISTER(UIPage_InGameLoadingScreen, "V_InGameLoadingScreen_canvas");

void UIPage_InGameLoadingScreen::SetData(const std::string&, const MatchUserData&, const MatchUserData&, bool)
{
    return NotBuilt("UIPage_InGameLoadingScreen::SetData");
}

void UIPage_InGameLoadingScreen::SetData(const std::string&, const std::vector<const MatchUserData*>&,
                                         const std::vector<const MatchUserData*>&, bool)
{
    return NotBuilt("UIPage_InGameLoadingScreen::SetData for teams");
}
