#pragma once
#include "app/ui/UIBase.h"
#include "app/widgets/TierIcons.h"
#include "engine/ui/Text.h"

class MatchUserData;
class UIUnit_AccountIcon;
class UIUnit_AccountTitle;

// A player of a match: nickname, tier, account icon and title. Only the nickname must have a part.
class UIUnit_UserInfo : public UIBase {
public:
    // The icon and the title are shown only when the user has their frames too.
    void SetData(const MatchUserData& user, int32_t tierIndex);
    void SetData(const MatchUserData& user, AccountTierGrade tierGrade);

    Child<Text> m_txNickname;
    Ref<UIUnit_TierIcon> m_unitTierIcon;
    Ref<UIUnit_MiddleTierIcon> m_unitMiddleTierIcon;
    Ref<UIUnit_TierFrame> m_unitTierFrame;
    Ref<UIUnit_AccountTitle> m_unitAccountTitle;
    Ref<UIUnit_AccountIcon> m_unitAccountIcon;
    FIELDS_OF(UIUnit_UserInfo, UIBase, m_txNickname, m_unitTierIcon, m_unitMiddleTierIcon, m_unitTierFrame,
              m_unitAccountTitle, m_unitAccountIcon)

private:
    void ShowTitle(const MatchUserData& user);
    void ShowIcon(const MatchUserData& user);
};
