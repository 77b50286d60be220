#include "battle/ui/results/UIPopup_TierChange.h"

#include "app/sound/SoundManager.h"
#include "app/widgets/SpineManager.h"
#include "core/ids/account.h"
#include "core/text/StringDefine.h"
#include "core/text/StringFormatter.h"
#include "data/tables/battle/TierTable.h"
#include "engine/ui/Tween.h"

REGISTER(UIPopup_TierChange, "P_TierChanger_canvas");

// Divisions count down, so a grade is entered at this one.
static constexpr int32_t FirstDivisionOfGrade = 5;

static std::string TierUpSkeletonOf(AccountTierGrade grade)
{
    switch (grade) {
    case AccountTierGrade::Bronze: return "spine_bronze_tierup";
    case AccountTierGrade::Silver: return "spine_silver_tierup";
    case AccountTierGrade::Gold: return "spine_gold_tierup";
    case AccountTierGrade::Platinum: return "spine_platinum_tierup";
    case AccountTierGrade::Diamond: return "spine_diamond_tierup";
    default: return "";
    }
}

void UIPopup_TierChange::Present(int32_t tier)
{
    SetData(tier);
    PlayTierUpSound(tier);
}

void UIPopup_TierChange::SetData(int32_t tier)
{
    const auto* row = TableData::TierTable::Find(tier);
    const bool isNewGrade = row && row->gradeDivision == FirstDivisionOfGrade;
    m_objSpineTier->SetActive(isNewGrade);
    m_objImageTier->SetActive(row && !isNewGrade);
    m_txtDesc->text = row ? FormatTag("Sysetme.TierupEvent.TierupMemo.Text", row->TierName(), row->DivisionName()) : "";
    if (!row)
        return;
    if (!isNewGrade) {
        m_unitTierIcon->SetTierIcon(tier);
        ShowTierSprite(m_imgDivisionBefore, StringDefine::GetDivisionSpriteName(row->gradeDivision + 1));
    } else if (m_spineManager) {
        m_spineManager->SetCharacterAsync("Prefabs/SpineCharacter_v4", TierUpSkeletonOf(row->GradeTier()), "",
                                          "animation", false, false);
    }
    if (m_twnPlayer) {
        m_twnPlayer->ToStart();
        m_twnPlayer->Play();
    }
}

void UIPopup_TierChange::PlayTierUpSound(int32_t tier)
{
    const auto* row = TableData::TierTable::Find(tier);
    if (!row)
        return;
    const std::string sound = row->gradeDivision == FirstDivisionOfGrade
                                  ? StringDefine::GetTierChangeFxSoundPath(row->GradeTier())
                                  : std::string(StringDefine::TierNumberUpSoundPath);
    if (!sound.empty())
        SoundManager::Instance()->PlaySound(sound);
}
