#include "lobby/history/CanvasPage_ProfileBattleHistory.h"

#include "core/text/StringFormatter.h"
#include "data/tables/battle/ModeTable.h"
#include "data/tables/system/ConfigTable.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/ScrollGrid.h"
#include "engine/ui/Text.h"
#include "lobby/history/CanvasUnit_SingleBattleHistory.h"
#include "lobby/history/SeasonDropdown.h"
#include "net/web/OutdatedContent.h"

REGISTER(CanvasPage_ProfileBattleHistory);

void CanvasPage_ProfileBattleHistory::OnCreated()
{
    UIBase::OnCreated();
    m_unitBattleHistory->scrolled.Add(this, [this](Vec2 position) { OnValueChanged(position.y); });
}

void CanvasPage_ProfileBattleHistory::InitDropDownList(int32_t currentSeason)
{
    m_currentSeason = currentSeason;
    InitModeList();
    ListSeasons(*m_dropDownSeason, currentSeason);
    SetBattleHistory({}, /*isLastPage=*/true, 1);

    // Whether there are any matches, the server has yet to say.
    m_objEmpty->SetActive(false);
}

void CanvasPage_ProfileBattleHistory::InitModeList()
{
    m_modes.clear();
    m_dropDownMode->options.clear();
    for (const ModeProto* mode : TableData::ModeTable::UseModeList()) {
        m_modes.push_back(mode->modeIndex);
        m_dropDownMode->options.push_back(mode->ModeName());
    }
}

void CanvasPage_ProfileBattleHistory::SetBattleHistoryTitle(int32_t page)
{
    m_txtTitle->text = FormatTag("System.Corvane.BattleLog.Title.Name",
                                 int64_t{page} * TableData::ConfigTable::GetBattleHistoryCount());
}

void CanvasPage_ProfileBattleHistory::SetBattleHistory(std::vector<GameData::BattleHistoryData> battles,
                                                       bool isLastPage, int32_t page)
{
    m_isLastPage = isLastPage;
    SetBattleHistoryTitle(page);
    m_objEmpty->SetActive(battles.empty());
    m_unitBattleHistory->object->SetActive(!battles.empty());
    m_unitBattleHistory->SetContents<CanvasUnit_SingleBattleHistory>(std::move(battles));
    if (page == 1)
        m_unitBattleHistory->JumpTo(0);
    m_objMorePageButton->object->SetActive(false);
}

void CanvasPage_ProfileBattleHistory::AwaitBattleHistory(const WebCall& call)
{
    OutdatedContent::FadeDuring(call, {m_unitBattleHistory->object, m_objEmpty, m_objMorePageButton->object});
}

void CanvasPage_ProfileBattleHistory::SelectMode(int32_t modeIndex)
{
    m_dropDownMode->SetQuietly(-1);
    if (const auto found = std::ranges::find(m_modes, modeIndex); found != m_modes.end())
        m_dropDownMode->SetQuietly(static_cast<int32_t>(found - m_modes.begin()));
}

void CanvasPage_ProfileBattleHistory::SelectSeason(int32_t season)
{
    ::SelectSeason(*m_dropDownSeason, m_currentSeason, season);
}

void CanvasPage_ProfileBattleHistory::HideDorpDownList()
{
    m_dropDownMode->Close();
    m_dropDownSeason->Close();
}

void CanvasPage_ProfileBattleHistory::OnChangeMode(int32_t option)
{
    onChangeBattleHistoryMode.Raise(option >= 0 && option < std::ssize(m_modes) ? m_modes[option] : 0);
}

void CanvasPage_ProfileBattleHistory::OnChangeSeason(int32_t option)
{
    onChangeBattleHistorySeason.Raise(option >= 0 ? m_currentSeason - option : 0);
}

void CanvasPage_ProfileBattleHistory::OnValueChanged(float scrolled)
{
    constexpr float AtTheEnd = 1 - 1e-6f;
    if (!m_isLastPage)
        m_objMorePageButton->object->SetActive(scrolled >= AtTheEnd);
}
