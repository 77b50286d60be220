#include "app/widgets/TierIcons.h"

#include "app/widgets/UITextureLoader.h"
#include "core/ids/account.h"
#include "core/scene/CanvasExts.h"
#include "core/scene/EngineExts.h"
#include "core/text/StringDefine.h"
#include "data/tables/battle/TierTable.h"

REGISTER(UIUnit_TierIcon);
REGISTER(UIUnit_MiddleTierIcon);
REGISTER(UIUnit_BigTierIcon);
REGISTER(UIUnit_TierFrame);

void ShowTierSprite(Image* image, std::string sprite)
{
    if (sprite.empty())
        EngineExts::SafeSetActive(image, false);
    else
        CanvasExts::SafeSetSprite(image, StringDefine::CanvasAtlas_TierIcon, std::move(sprite));
}

void UIUnit_TierIcon::SetTierIcon(int32_t tierIndex)
{
    const auto* row = TableData::TierTable::Find(tierIndex);
    SetTierIcon(row ? row->GradeTier() : AccountTierGrade::None);
}

void UIUnit_TierIcon::SetTierIcon(AccountTierGrade grade)
{
    ShowTierSprite(m_imgIcon, StringDefine::GetTierSpriteName(grade));
}

void UIUnit_TierIcon::SetHideIcon()
{
    EngineExts::SafeSetActive(m_imgIcon, false);
}

void UIUnit_MiddleTierIcon::SetTierIcon(int32_t tierIndex)
{
    const auto* row = TableData::TierTable::Find(tierIndex);
    SetTierIcon(row ? row->GradeTier() : AccountTierGrade::None);
    if (row)
        ShowTierSprite(m_imgDivision, StringDefine::GetDivisionSpriteName(row->gradeDivision));
}

void UIUnit_MiddleTierIcon::SetTierIcon(AccountTierGrade grade)
{
    const bool isNovice = grade == AccountTierGrade::None;
    ShowTierSprite(m_imgTierIcon, isNovice ? "Icon_Tier_Novice" : StringDefine::GetTierSpriteName(grade));
    EngineExts::SafeSetActive(m_imgDivision, false);
}

void UIUnit_BigTierIcon::SetTierIcon(int32_t tierIndex)
{
    constexpr std::string_view pictures[] = {
        "Prefabs/UI_Data/Canvas_Texture/Icon/Tier/Tier_Icon_Novice_Basic",
        "Prefabs/UI_Data/Canvas_Texture/Icon/Tier/Tier_icon_bronze_basic",
        "Prefabs/UI_Data/Canvas_Texture/Icon/Tier/Tier_icon_silver_basic",
        "Prefabs/UI_Data/Canvas_Texture/Icon/Tier/Tier_icon_gold_basic",
        "Prefabs/UI_Data/Canvas_Texture/Icon/Tier/Tier_icon_platinum_basic",
        "Prefabs/UI_Data/Canvas_Texture/Icon/Tier/Tier_icon_diamond_basic",
    };
    const auto* row = tierIndex != 0 ? TableData::TierTable::Find(tierIndex) : nullptr;
    EngineExts::SafeSetActive(m_objEffect, row);
    ShowTierSprite(m_imgDivision, row ? StringDefine::GetDivisionSpriteName(row->gradeDivision) : "");
    const bool hasPicture = row && row->gradeTier >= 0 && row->gradeTier < std::ssize(pictures);
    UITextureLoader::StartLoad(m_rawTierIcon, pictures[hasPicture ? row->gradeTier : 0],
                               [](RawImage* image, bool isLoaded) { EngineExts::SafeSetActive(image, isLoaded); });
}

void UIUnit_TierFrame::SetTierFrame(AccountTierGrade grade)
{
    EngineExts::SafeSetActive(m_objNoneFrame, grade == AccountTierGrade::None);
    EngineExts::SafeSetActive(m_objFrameGroup, grade != AccountTierGrade::None);
    for (int32_t i = 0; i < std::ssize(m_objFrameList); ++i)
        EngineExts::SafeSetActive(m_objFrameList[i], i + 1 == static_cast<int32_t>(grade));
}
