#include "lobby/profile/ProfileSeasons.h"

#include "app/widgets/TierIcons.h"
#include "core/ids/account.h"
#include "core/text/StringFormatter.h"
#include "data/tables/battle/TierTable.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/ScrollGrid.h"
#include "engine/ui/Text.h"

REGISTER(CanvasUnit_SeasonInfo);
REGISTER(UIUnit_SeasonInfo);
REGISTER(UIPage_ProfileSeason);

namespace season_texts {
std::string Name(const std::string& season)
{
    return FormatTag("System.Corvane.AccountProfile.SeasonValue.Name", season);
}

std::string Wins(const seasonInfo& record)
{
    return FormatTag("System.Corvane.AccountProfile.WinCountValue.Name", record.winCount);
}

std::string WinRate(const seasonInfo& record)
{
    return FormatTag("System.Corvane.AccountProfile.WinRateValue.Name", record.winRate);
}
} // namespace season_texts

void CanvasUnit_SeasonInfo::SetSeasonData(const std::optional<seasonInfo>& record)
{
    const bool hasTier = record && TableData::TierTable::Find(record->tier);
    m_unitTierIcon->object->SetActive(hasTier);
    m_txtEmpty->object->SetActive(!record);
    if (hasTier)
        m_unitTierIcon->SetTierIcon(record->tier);
    m_txtSeasonName->text = season_texts::Name(record ? std::to_string(record->season) : "-");
    m_txtWinCount->text = season_texts::Wins(record.value_or(seasonInfo{}));
    m_txtWinRate->text = season_texts::WinRate(record.value_or(seasonInfo{}));
    for (const Text* label : {&*m_txtSeasonName, &*m_txtWinCount, &*m_txtWinRate})
        label->object->SetActive(record.has_value());
}

void UIUnit_SeasonInfo::UpdateContent(const seasonInfo& record)
{
    m_objSeasonEventMark->SetActive(record.season == 1);
    std::string name = season_texts::Name(std::to_string(record.season));
    if (record.currentSeason)
        name += FormatTag("System.Corvane.BattleLog.CurrentSeason.Name");
    m_txtSeasonName->text = std::move(name);
    m_txtMMR->text = record.mmr != 0 ? std::to_string(record.mmr) : "-";
    m_txtRecord->text = record.winCount != 0 ? season_texts::Wins(record) + " " + season_texts::WinRate(record) : "-";

    const TierProto* tier = record.playCount != 0 ? TableData::TierTable::Find(record.tier) : nullptr;
    m_txtTier->text = tier ? tier->TierFullName() : "-";
    m_unitTierIcon->SetTierIcon(tier ? tier->GradeTier() : AccountTierGrade::None);
}

void UIPage_ProfileSeason::SetSeasonList(std::vector<seasonInfo> seasons)
{
    if (!seasons.empty())
        seasons.front().currentSeason = true;
    m_seasonList->SetContents<UIUnit_SeasonInfo>(std::move(seasons));
}
