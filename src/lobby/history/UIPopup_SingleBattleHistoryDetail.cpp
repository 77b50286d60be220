#include "lobby/history/UIPopup_SingleBattleHistoryDetail.h"

#include "app/widgets/TierIcons.h"
#include "app/widgets/UIUnit_FighterSlot.h"
#include "core/ids/account.h"
#include "core/text/StringFormatter.h"
#include "data/tables/battle/ModeTable.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/ScrollGrid.h"
#include "engine/ui/Text.h"

REGISTER(UIUnit_SingleBattleRoundInfoSlot);
REGISTER(UIUnit_SingleBattleRoundInfo);
REGISTER(UIPopup_SingleBattleHistoryDetail, "P_BattleHistoryDetail_canvas");

void UIUnit_SingleBattleRoundInfoSlot::SetSlot(const RoundInfo::Side& side)
{
    m_unitFighter->SetFighterSlot(side.characterIndex);
    m_unitTierIcon->SetTierIcon(side.tierGrade);
    m_txtNickName->text = side.nickName;
    for (int32_t result = 0; result < std::ssize(m_objResult); ++result)
        m_objResult[result]->SetActive(static_cast<BattleResultType>(result) == side.result);
    m_objCover->SetActive(side.result != BattleResultType::Win);
    m_objEmptyResult->SetActive(side.result == BattleResultType::None);
}

void UIUnit_SingleBattleRoundInfo::UpdateContent(const RoundInfo& round)
{
    if (round.IsEmpty)
        m_txtRoundName->text = std::string("-");
    else if (round.IsExtra)
        m_txtRoundName->text = FormatTag("System.Corvane.AccountProfile.Record.ExtraRound.Name");
    else
        m_txtRoundName->text = FormatTag("System.Corvane.AccountProfile.Record.Round.Name", round.Order);
    m_unitSlotLeft->SetSlot(round.Left);
    m_unitSlotRight->SetSlot(round.Right);
}

void UIPopup_SingleBattleHistoryDetail::SetData(GameData::BattleHistoryData battle)
{
    constexpr size_t FewestRows = 5;
    m_unitSingleBattleHistory->UpdateContent(battle);
    const ModeProto* mode = TableData::ModeTable::Find(battle.ModeIndex);
    std::vector<RoundInfo> rounds = mode && mode->IsChangeFighterAtNextRound() ? RoundInfo::SetRoundMatchInfo(battle)
                                                                               : RoundInfo::SetWinnersMatchInfo(battle);
    rounds.resize(std::max(rounds.size(), FewestRows));
    m_scrollView->SetContents<UIUnit_SingleBattleRoundInfo>(std::move(rounds));
    m_scrollView->JumpTo(0);
}
