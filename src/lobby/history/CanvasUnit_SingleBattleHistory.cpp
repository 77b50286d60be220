#include "lobby/history/CanvasUnit_SingleBattleHistory.h"

#include "app/widgets/TierIcons.h"
#include "app/widgets/UIUnit_FighterSlot.h"
#include "core/ids/account.h"
#include "core/text/StringDefine.h"
#include "core/time/DateTimeExts.h"
#include "engine/math/Palette.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Text.h"
#include "lobby/history/UIPopup_SingleBattleHistoryDetail.h"
#include "lobby/profile/BattleHistoryReplayController.h"
#include "modes/matching/MatchingController.h"

#include <fmt/format.h>

REGISTER(CanvasUnit_BattleHistoryUserInfo);
REGISTER(CanvasUnit_SingleBattleHistory);

void CanvasUnit_BattleHistoryUserInfo::SetData(const GameData::BattleHistoryTeamInfo& side)
{
    m_txtNickName->text = side.TeamName;
    m_unitTierIcon->SetTierIcon(side.TierGrade);
    for (int32_t slot = 0; slot < std::ssize(m_rawCharacterThumbnail); ++slot)
        m_rawCharacterThumbnail[slot]->SetFighterSlot(side.GetCharacterIndex(slot));
}

void CanvasUnit_BattleHistoryUserInfo::MarkAsOwn(bool isOwn)
{
    m_txtNickName->color = isOwn ? palette::Blue : palette::Paper;
}

void CanvasUnit_SingleBattleHistory::UpdateContent(const GameData::BattleHistoryData& battle)
{
    m_data = battle;
    m_unitUserInfoLeft->SetData(battle.MyPositionLeft ? battle.MyTeamInfo : battle.OtherTeamInfo);
    m_unitUserInfoRight->SetData(battle.MyPositionLeft ? battle.OtherTeamInfo : battle.MyTeamInfo);
    m_unitUserInfoLeft->MarkAsOwn(battle.MyPositionLeft);
    m_unitUserInfoRight->MarkAsOwn(!battle.MyPositionLeft);
    const bool hasWon = battle.BattleResultType == BattleResultType::Win;
    const bool isDraw = battle.BattleResultType == BattleResultType::Draw;
    m_objBattleResultWin->SetActive(hasWon);
    m_objBattleResultDraw->SetActive(isDraw);
    m_objBattleResultLose->SetActive(!hasWon && !isDraw);
    const DateTime time = DateTimeExts::ToDeviceTime(battle.CreateTime);
    m_txtDate->text =
        fmt::format("{}-{:02}-{:02} {:02}:{:02}", time.Year(), time.Month(), time.Day(), time.Hour(), time.Minute());
    m_txtFmCount->text = StringDefine::LongToDispalyString(battle.FmCount);
}

void CanvasUnit_SingleBattleHistory::OnClickRepaly()
{
    if (MatchingController::Matching())
        return MatchingController::ShowUnableMenuOnMatching();
    if (m_data)
        BattleHistoryReplayController::OnEnterBattleHistoryReplay(*m_data);
}

void CanvasUnit_SingleBattleHistory::OnClickDetail()
{
    if (m_data)
        UIPopup_SingleBattleHistoryDetail::OpenBattleHistoryDetail(*m_data);
}
