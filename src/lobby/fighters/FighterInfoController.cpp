#include "lobby/fighters/FighterInfoController.h"

#include "app/ui/PopupBase.h"
#include "app/ui/UIManager.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/mastery/FighterMasteryData.h"
#include "economy/fighters/FighterMasteryManager.h"
#include "lobby/fighters/UIView_FighterInfo.h"

bool FighterInfoController::Enter(const SceneParam* argument)
{
    const auto* param = dynamic_cast<const SceneLobby_CharacterInfo::CharacterBaseParam*>(argument);
    if (!param || !param->CharacterData || !param->CharacterData->MasteryData)
        return false;
    m_model = {param->CharacterData, param->Tab};
    return true;
}

void FighterInfoController::OpenUI()
{
    const Ref<UIView_FighterInfo> view = OpenView<UIView_FighterInfo>();
    if (!view)
        return;
    view->OnChangedFighter(m_model.Character);
    view->OnChangedTab(m_model.Tab);
    FighterMasteryManager::SetSelectPassiveData(m_model.Character->MasteryData->GetEquipedPassiveData());
    view->SetMasteryData();
    UIManager::Instance->SetTopMenuCurrencyInfo();
}
