#pragma once
#include "app/ui/PopupBase.h"

class UIUnit_BigTierIcon;

// Shows in which tier the player finished the previous season.
class UIPopup_SeasonOver : public PopupBase {
public:
    static void Open(int32_t season, int32_t tierIndex)
    {
        OpenPopup(&UIPopup_SeasonOver::SetSeasonInfo, season, tierIndex);
    }

private:
    void SetSeasonInfo(int32_t season, int32_t tierIndex);
    void SetSeasonText(int32_t season, int32_t tierIndex);
    static void PlaySeasonOverSound(int32_t tierIndex);

    Child<Tween> m_twnPlayer;
    Child<UIUnit_BigTierIcon> m_unitTierIcon;
    Child<Text> m_txtDesc;
    FIELDS_OF(UIPopup_SeasonOver, PopupBase, m_twnPlayer, m_unitTierIcon, m_txtDesc)
};
