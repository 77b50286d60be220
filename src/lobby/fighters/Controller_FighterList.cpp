#include "lobby/fighters/Controller_FighterList.h"

#include "app/ui/PopupBase.h"
#include "app/ui/UIManager.h"
#include "lobby/fighters/UIView_FighterList1.h"

void Controller_FighterList::OpenUI()
{
    // The view fills itself as it opens.
    OpenView<UIView_FighterList1>();
    UIManager::Instance->SetTopMenuCurrencyInfo();
}
