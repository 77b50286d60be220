#pragma once
#include "app/ui/UIBase.h"
#include "battle/ui/results/UIUnit_UserInfo.h"

namespace CharacterData {
class Character;
}

// One fighter on the loading screen. In a team match it also names the fighter's player.
class UIUnit_InGameLoadingScreenFighterSlot : public UIBase {
public:
    // Shows the slot without its player.
    void Initialize() override;

    // Null changes nothing.
    void SetFighterData(const CharacterData::Character* card);
    void SetThumbnailPos(bool isTeamLayout);

    void SetOrderNum(int32_t order) { m_txOrderNum->text = std::to_string(order); }

    void SetUserData(const MatchUserData& user);

    // The local x of the thumbnail in the team layout.
    float m_changeValue = 0;
    Ref<Transform> m_tfThumbnailRoot;
    Child<RawImage> m_rawFighterThumbnail;
    Child<Text> m_txFighterName;
    Child<Text> m_txOrderNum;
    Child<UIUnit_UserInfo> m_unitUserInfo;
    FIELDS_OF(UIUnit_InGameLoadingScreenFighterSlot, UIBase, m_changeValue, m_tfThumbnailRoot, m_rawFighterThumbnail,
              m_txFighterName, m_txOrderNum, m_unitUserInfo)
};

// The fighters of one side on the loading screen. Slots that stay without a fighter are hidden.
class UIUnit_InGameLoadingScreenFighterList : public UIBase {
public:
    void Initialize() override;

    // Shows one player's fighters in their order.
    void SetData(const MatchUserData& user);

    // Shows each player of a team in that player's slot.
    void SetData(const std::vector<const MatchUserData*>& users, bool isMyTeam);

    // Without a list, all slots below are used.
    std::vector<Ref<UIUnit_InGameLoadingScreenFighterSlot>> m_unitSlots;
    Child<UIUnit_UserInfo> m_unitUserInfo;
    FIELDS_OF(UIUnit_InGameLoadingScreenFighterList, UIBase, m_unitSlots, m_unitUserInfo)

private:
    UIUnit_InGameLoadingScreenFighterSlot* FillSlot(int32_t slot, const CharacterData::Character* card);
};
