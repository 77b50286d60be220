#include "battle/ui/results/UIUnit_UserInfo.h"

#include "core/ids/account.h"
#include "core/scene/EngineExts.h"
#include "data/model/match/MatchUserData.h"
#include "data/model/profile/AccountIconViewData.h"
#include "data/tables/battle/TierTable.h"
#include "lobby/profile/UIUnit_AccountIcon.h"
#include "lobby/profile/UIUnit_AccountTitle.h"

REGISTER(UIUnit_UserInfo);

void UIUnit_UserInfo::SetData(const MatchUserData& user, int32_t tierIndex)
{
    const auto* row = TableData::TierTable::Find(tierIndex);
    SetData(user, row ? row->GradeTier() : AccountTierGrade::None);
    if (m_unitMiddleTierIcon)
        m_unitMiddleTierIcon->SetTierIcon(tierIndex);
}

void UIUnit_UserInfo::SetData(const MatchUserData& user, AccountTierGrade tierGrade)
{
    m_txNickname->text = user.Name;
    ShowTitle(user);
    ShowIcon(user);
    if (m_unitTierIcon)
        m_unitTierIcon->SetTierIcon(tierGrade);
    if (m_unitMiddleTierIcon)
        m_unitMiddleTierIcon->SetTierIcon(tierGrade);
    if (m_unitTierFrame)
        m_unitTierFrame->SetTierFrame(tierGrade);
}

void UIUnit_UserInfo::ShowTitle(const MatchUserData& user)
{
    const bool hasTitle = user.AccountTitleData && user.AccountTitleFrameData;
    EngineExts::SafeSetActive(m_unitAccountTitle, hasTitle);
    if (!hasTitle || !m_unitAccountTitle)
        return;
    m_unitAccountTitle->SetData(user.AccountTitleData.get(), user.AccountTitleFrameData.get());
    m_unitAccountTitle->SetColor(user.AccountTitleColor);
}

void UIUnit_UserInfo::ShowIcon(const MatchUserData& user)
{
    const bool hasIcon = user.AccountIconData && user.AccountFrameData;
    EngineExts::SafeSetActive(m_unitAccountIcon, hasIcon);
    if (hasIcon && m_unitAccountIcon)
        m_unitAccountIcon->SetAccountIcon(user.AccountIconData->Index, user.AccountFrameData->Index);
}
