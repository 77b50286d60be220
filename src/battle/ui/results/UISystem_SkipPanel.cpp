#include "battle/ui/results/UISystem_SkipPanel.h"

#include <utility>

REGISTER(UISystem_SkipPanel);

void UISystem_SkipPanel::OnSkipClickEvent()
{
    std::exchange(skipFunction, {})();
    SetActive(false);
}
