#include "modes/single/CanvasUnit_SingleMatchFighterInfo.h"

#include "app/messages/MessageDispatcher.h"
#include "app/widgets/RemotePicture.h"
#include "core/text/StringDefine.h"
#include "data/model/fighters/CharacterCard.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

REGISTER(CanvasUnit_SingleMatchFighterInfo);

void ShowByScale(SceneObject* part, bool show)
{
    const float scale = show ? 1 : 0;
    part->transform->SetLocalScale({scale, scale, scale});
}

void CanvasUnit_SingleMatchFighterInfo::Initialize()
{
    UIBase::Initialize();
    SetEmpty();
}

void CanvasUnit_SingleMatchFighterInfo::SetSlotState(bool isMyTeam, bool showOutline)
{
    m_isMyTeam = isMyTeam;
    m_objOtherUserBG->SetActive(!isMyTeam);
    m_objOutline->SetActive(showOutline);
    m_objOutlineSelect->SetActive(showOutline);
}

void CanvasUnit_SingleMatchFighterInfo::SetData(CharacterData::CardPtr character, std::string accountId)
{
    m_character = std::move(character);
    m_accountId = m_character ? std::move(accountId) : "";
    ActiveObject(!m_character);
    ShowOutlineTween(!m_character);
    if (!m_character)
        return;
    m_txtFighterName->text = m_character->Name();
    RemotePicture(m_rawThumbnail, StringDefine::ConvertThumbnail_ByPreset(m_character->ThumbnailMiddle(),
                                                                          m_character->ModelPresetIndex));
}

void CanvasUnit_SingleMatchFighterInfo::ShowOutlineTween(bool isAsking)
{
    ShowByScale(m_objOutline, m_isMyTeam && isAsking);
    ShowByScale(m_objOutlineSelect, m_isMyTeam && !isAsking);
}

void CanvasUnit_SingleMatchFighterInfo::ActiveObject(bool empty)
{
    m_objFighterInfo->SetActive(!empty);
    m_objEmpty->SetActive(empty);
}

void CanvasUnit_SingleMatchFighterInfo::OnClickSlot()
{
    if (m_character)
        MessageDispatcher::DispatchMessageToScene(0, TelegramMessage::UI::UIClick_ReleaseTeamCharacter,
                                                  TelegramArgs(m_character, m_accountId));
}
