#include "modes/single/CanvasUnit_InGameFighterSlot.h"

#include "app/messages/TelegramCenter.h"
#include "battle/combat/controllers/Battle.h"
#include "battle/entities/fighter/Character.h"
#include "battle/netcode/loop/NetCodeManager.h"
#include "battle/ui/hud/UIUnit_Latency.h"
#include "data/model/fighters/CharacterCard.h"
#include "modes/single/CanvasUnit_SingleMatchFighter.h"

REGISTER(CanvasUnit_InGameFighterSlot);

void CanvasUnit_InGameFighterSlot::Initialize()
{
    UIBase::Initialize();
    if (m_unitLatency)
        m_unitLatency->Initialize();
    m_accountId.clear();
    ShowDisconnnect(false);
}

void CanvasUnit_InGameFighterSlot::SetData(const Character* character, bool isMyTeam)
{
    m_accountId = character && character->CharacterData() ? character->CharacterData()->OwnerAccountID : "";
    if (m_unitFighterSlot) {
        FighterData card;
        if (character) {
            card = FighterData(character->Index());
            card.ModelPresetIndex = character->GetModelPresetIndex();
        }
        m_unitFighterSlot->UpdateContent(card);
    }
    SetResult(character);
    SetLatency(m_accountId);
    m_objOutline->SetActive(isMyTeam);
}

void CanvasUnit_InGameFighterSlot::SetResult(const Character* character)
{
    const Battle* battle = character ? character->battle.Get() : nullptr;
    m_objWinGroup->SetActive(battle && battle->WinDuelMode);
    m_objLoseGroup->SetActive(battle && battle->LoseDuelMode);
}

void CanvasUnit_InGameFighterSlot::SetLatency(const std::string& ownerAccountID)
{
    if (!m_unitLatency)
        return;
    if (NetCodeManager::GetService()->netCodeType == SyncSimulation::NetCodeType::Practice)
        m_unitLatency->SetActive(false);
    else
        m_unitLatency->SetData(ownerAccountID);
}

void CanvasUnit_InGameFighterSlot::ShowDisconnnect(bool value)
{
    m_objDisconnect->SetActive(value);
}

// The duel repeats its list of lost players in every frame, after an empty id that clears all marks.
void CanvasUnit_InGameFighterSlot::HandleMessage(const Telegram& telegram)
{
    if (telegram.message != TelegramMessage::UI::UIUpdate_UserDisconnnect)
        return;
    if (telegram.dataString.empty())
        ShowDisconnnect(false);
    else if (telegram.dataString == m_accountId)
        ShowDisconnnect(true);
}

void CanvasUnit_InGameFighterSlot::OnEnabled()
{
    TelegramCenter::Instance()->AddObserver(this, TelegramMessage::UI::UIUpdate_UserDisconnnect);
}

void CanvasUnit_InGameFighterSlot::OnDisabled()
{
    TelegramCenter::Instance()->RemoveObserver(this);
}
