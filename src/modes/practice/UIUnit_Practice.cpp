#include "modes/practice/UIUnit_Practice.h"

#include "app/services/HapticUtil.h"
#include "app/ui/UIManager.h"
#include "battle/combat/controllers/CharacterBattleController.h"
#include "battle/combat/managers/CameraManager.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/entities/fighter/Character.h"
#include "battle/netcode/loop/NetCodeManager.h"
#include "battle/netcode/roles/NetCodeController_Practice.h"
#include "core/text/StringDefine.h"
#include "engine/graphics/Camera.h"
#include "engine/scene/World.h"
#include "engine/ui/Dismissible.h"

REGISTER(UIUnit_Practice);

namespace {
// Lets the back key close the choice of the partner's behaviour, which also lets the fight go on.
struct PartnerChoice : Dismissible {
    void Dismiss() override { object->FindAbove<UIUnit_Practice>()->OnOpenAISelect(); }

    FIELDS_OF(PartnerChoice, Dismissible)
};

REGISTER(PartnerChoice);
} // namespace

static void ReturnToMark(Character& fighter, std::string_view markName)
{
    if (const SceneObject* mark = World::FindByName(markName))
        fighter.ResetPosition(mark->transform->Position());
}

void UIUnit_Practice::OnEnabled()
{
    m_objAiSelectGroup->SetActive(false);
}

void UIUnit_Practice::OnClickResetposition()
{
    NetCodeBase* service = NetCodeManager::GetService();
    Character* mine = service->m_myActiveCharacter;
    Character* other = service->m_otherActiveCharacter;
    if (!service->EnableSync() || !mine || !other || !mine->IsIdle() || !other->IsIdle())
        return;
    ReturnToMark(*mine, StringDefine::InGameStartPositionLeft);
    ReturnToMark(*other, StringDefine::InGameStartPositionRight);
    CameraManager::Instance()->CutToFighters();
}

void UIUnit_Practice::OnClickRgMax()
{
    HapticUtil::VibratePeek();
    Character* fighter = NetCodeManager::GetService()->m_myActiveCharacter;
    if (CharacterBattleController* battle = fighter ? fighter->BattleController() : nullptr)
        battle->UpdateRagePoint(battle->RagePointMax());
}

void UIUnit_Practice::OnClickCoolTimeReset()
{
    HapticUtil::VibratePeek();
    ResetCoolTime(NetCodeManager::GetService()->m_myActiveCharacter);
    ResetCoolTime(NetCodeManager::GetService()->m_otherActiveCharacter);
}

void UIUnit_Practice::ResetCoolTime(Character* fighter)
{
    InGameManager::Instance()->InitCooltime(fighter);
}

void UIUnit_Practice::OnOpenAISelect()
{
    HapticUtil::VibratePeek();
    const bool isOpen = !m_objAiSelectGroup->IsActive();
    m_objAiSelectGroup->SetActive(isOpen);
    NetCodeController_Practice::IsPauseUpdate = isOpen;
    if (!isOpen)
        return;

    // The skill that hides the interface is paused too.
    UIManager::Instance->UICamera()->SetEnabled(true);
    SetObjAIButtons();
    SetAICheckmark();
}

void UIUnit_Practice::SetObjAIButtons()
{
    for (SceneObject* button : m_objDebugAIButtons)
        if (button)
            button->SetActive(false);
}

void UIUnit_Practice::SetAICheckmark()
{
    for (size_t type = 0; type < m_objCheckMarks.size(); ++type)
        m_objCheckMarks[type]->SetActive(static_cast<NetCodePracticeType>(type) ==
                                         NetCodeController_Practice::PracticeAI());
}

void UIUnit_Practice::OnClickAIBehaviour(int32_t type)
{
    HapticUtil::VibratePeek();
    NetCodeController_Practice::ChangePracticeAI(static_cast<NetCodePracticeType>(type));
    m_objAiSelectGroup->SetActive(false);
    NetCodeController_Practice::IsPauseUpdate = false;
}
