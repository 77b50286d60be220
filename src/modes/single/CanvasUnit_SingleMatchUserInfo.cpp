#include "modes/single/CanvasUnit_SingleMatchUserInfo.h"

#include "app/messages/MessageDispatcher.h"
#include "app/widgets/TierIcons.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "modes/matching/FighterPickView.h"
#include "modes/single/CanvasUnit_SingleMatchFighterInfo.h"

REGISTER(CanvasUnit_SingleMatchUserInfo);

void CanvasUnit_SingleMatchUserInfo::Initialize()
{
    UIBase::Initialize();
    m_isMyTeam = false;
    SetEmpty();
    m_objNicknameEffect->SetActive(false);
}

void CanvasUnit_SingleMatchUserInfo::SetEmpty()
{
    m_isEmptyTeam = true;
    m_accountID.clear();
    m_txtNickName->text = "";
    m_unitTierIcon->SetHideIcon();
    for (CanvasUnit_SingleMatchFighterInfo* slot : m_unitFighterList)
        slot->Initialize();
    SetGameReady(false);
}

void CanvasUnit_SingleMatchUserInfo::SetMyTeam(bool isMyTeam)
{
    m_isMyTeam = isMyTeam;
    for (CanvasUnit_SingleMatchFighterInfo* slot : m_unitFighterList)
        slot->SetSlotState(isMyTeam, /*showOutline=*/isMyTeam);
    m_objNicknameEffect->SetActive(isMyTeam);
    m_txtTeam->text = TeamCaption(isMyTeam);
}

void CanvasUnit_SingleMatchUserInfo::SetData(const MatchUserData* data)
{
    if (!data || data->Name.empty())
        return SetEmpty();
    m_isEmptyTeam = data->IsEmptyTeamDeck();
    m_accountID = data->AccountID;
    m_txtNickName->text = data->Name;
    m_unitTierIcon->SetTierIcon(data->TierGrade);
    SetFighterList(*data);
    SetGameReady(m_isReady);
}

void CanvasUnit_SingleMatchUserInfo::SetFighterList(const MatchUserData& data)
{
    for (int32_t slot = 0; slot < std::ssize(m_unitFighterList); ++slot)
        m_unitFighterList[slot]->SetData(data.GetCharacter(slot), m_accountID);
}

void CanvasUnit_SingleMatchUserInfo::SetGameReady(bool isReady)
{
    m_isReady = isReady;
    m_readyMark->alpha = isReady ? 1 : 0.3f;
    m_objButtonGroup->SetActive(m_isMyTeam);
    m_btnReady->object->SetActive(!isReady);
    m_btnComplete->SetActive(isReady);
    m_objBtnDim->SetActive(!isReady && m_isEmptyTeam);
}

void CanvasUnit_SingleMatchUserInfo::OnClickReadyButton()
{
    if (!m_isEmptyTeam)
        MessageDispatcher::DispatchMessageToScene(0, TelegramMessage::UI::UIClick_FreeMatchRoomReady,
                                                  TelegramArgs(m_accountID, !m_isReady));
}
