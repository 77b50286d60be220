#include "economy/seasons/UIPopup_SeasonOver.h"

#include "app/sound/SoundManager.h"
#include "app/widgets/TierIcons.h"
#include "core/ids/account.h"
#include "core/text/StringDefine.h"
#include "core/text/StringFormatter.h"
#include "data/tables/battle/SeasonTable.h"
#include "data/tables/battle/TierTable.h"
#include "engine/ui/Text.h"
#include "engine/ui/Tween.h"

REGISTER(UIPopup_SeasonOver, "P_SeasonOver_canvas");

void UIPopup_SeasonOver::SetSeasonInfo(int32_t season, int32_t tierIndex)
{
    m_twnPlayer->ToStart();
    m_twnPlayer->Play();
    m_unitTierIcon->SetTierIcon(tierIndex);
    SetSeasonText(season, tierIndex);
    PlaySeasonOverSound(tierIndex);
}

void UIPopup_SeasonOver::SetSeasonText(int32_t season, int32_t tierIndex)
{
    const std::string name = TableData::SeasonTable::GetSeasonName(season);
    const TierProto* tier = tierIndex != 0 ? TableData::TierTable::Find(tierIndex) : nullptr;
    m_txtDesc->text =
        tier ? FormatTag("Sysetme.SeasonResult.TierupMemo.Text", season, name, tier->TierName(), tier->DivisionName())
             : FormatTag("Sysetme.SeasonResult.TierupMemo_02.Text", season, name);
}

void UIPopup_SeasonOver::PlaySeasonOverSound(int32_t tierIndex)
{
    const TierProto* tier = TableData::TierTable::Find(tierIndex);
    const AccountTierGrade grade = tier ? tier->GradeTier() : AccountTierGrade::None;
    SoundManager::Instance()->PlaySound(StringDefine::GetTierSeasonOverFxSoundPath(grade));
    SoundManager::Instance()->PlaySound(StringDefine::GetTierSeasonOverJingleSoundPath(grade));
}
