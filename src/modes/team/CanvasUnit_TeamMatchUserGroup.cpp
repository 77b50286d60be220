#include "modes/team/CanvasUnit_TeamMatchUserGroup.h"

#include "app/widgets/TierIcons.h"
#include "core/text/StringFormatter.h"
#include "data/model/account/MyInfo.h"
#include "engine/ui/Text.h"
#include "modes/matching/FighterPickView.h"
#include "modes/single/CanvasUnit_SingleMatchFighterInfo.h"

REGISTER(CanvasUnit_TeamMatchUserSlot);
REGISTER(CanvasUnit_TeamMatchUserGroup);

static std::string CaptionOfTurn(SlotSequence position)
{
    constexpr std::string_view tags[] = {
        "System.Corvane.TeamMatch.Slot.1st.Name", "System.Corvane.TeamMatch.Slot.2nd.Name",
        "System.Corvane.TeamMatch.Slot.3rd.Name", "System.Corvane.TeamMatch.Slot.4th.Name",
        "System.Corvane.TeamMatch.Slot.5th.Name",
    };
    const auto index = static_cast<size_t>(position);
    return index < std::size(tags) ? FormatTag(tags[index]) : "";
}

void CanvasUnit_TeamMatchUserSlot::Initialize()
{
    UIBase::Initialize();
    SetEmpty();
    m_unitFighterInfo->Initialize();
}

void CanvasUnit_TeamMatchUserSlot::SetData(CharacterData::CardPtr fighter, const std::string& nickname,
                                           AccountTierGrade tier, SlotSequence position)
{
    m_unitFighterInfo->SetData(std::move(fighter));
    m_txtNickname->text = nickname;
    m_txtSeq->text = CaptionOfTurn(position);
    if (nickname.empty())
        m_unitTierIcon->SetHideIcon();
    else
        m_unitTierIcon->SetTierIcon(tier);
}

void CanvasUnit_TeamMatchUserSlot::SetSlotState(bool isMyTeam, bool showOutline)
{
    m_unitFighterInfo->SetSlotState(isMyTeam, showOutline);
}

void CanvasUnit_TeamMatchUserGroup::SetData(const MatchUserList& members, bool isMyTeam)
{
    m_objTeamNameEffect->SetActive(isMyTeam);
    m_txtTeam->text = TeamCaption(isMyTeam);
    for (CanvasUnit_TeamMatchUserSlot* slot : m_unitUserSlots) {
        slot->SetSlotState(isMyTeam, /*showOutline=*/false);
        slot->Initialize();
    }

    const auto filled = std::min(std::ssize(members), std::ssize(m_unitUserSlots));
    for (const MatchUserPtr& member : members) {
        const int32_t position = member->TeamSlotType - 1;
        if (position < 0 || position >= filled || member->AccountID.empty())
            continue;
        CanvasUnit_TeamMatchUserSlot& slot = *m_unitUserSlots[position];
        slot.SetSlotState(isMyTeam, /*showOutline=*/member->AccountID == MyInfo::Account()->AccountID);
        slot.SetData(member->GetCharacter(position), member->Name, member->TierGrade,
                     static_cast<SlotSequence>(position));
    }
}
