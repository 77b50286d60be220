#pragma once
#include "lobby/profile/ProfileSeasons.h"

#include <array>

class UIUnit_AccountExp;
class UIUnit_AccountIcon;
class UIUnit_AccountTitle;

namespace GameData {
struct ProfileData;
}

// The profile's summary: the account's card and three of its seasons.
class CanvasPage_ProfileUserInfo : public UIBase {
public:
    // The best season, the previous one and the current one.
    using SeasonSlots = std::array<std::optional<seasonInfo>, 3>;

    // The own profile is read from the local account instead of `profile`.
    void SetUserData(bool isMine, const GameData::ProfileData& profile);

    void SetSeasonInfo(const SeasonSlots& seasons);

private:
    void ShowOwnAccount();
    void OnClickCopyPID();

    std::vector<Child<CanvasUnit_SeasonInfo>> m_unitSeasonInfoList = Parts<CanvasUnit_SeasonInfo>(3);
    Child<UIUnit_AccountIcon> m_unitAccountIcon;
    Child<UIUnit_AccountTitle> m_unitAccountTitle;

    // Holds the buttons that change nickname, icon and title.
    Child<SceneObject> m_btnEdit;

    Child<SceneObject> m_objPID;
    Child<Text> m_txtNickName;
    Child<Text> m_txtPID;
    Child<UIUnit_AccountExp> m_unitExp;
    FIELDS_OF(CanvasPage_ProfileUserInfo, UIBase, m_unitSeasonInfoList, m_unitAccountIcon, m_unitAccountTitle,
              m_btnEdit, m_objPID, m_txtNickName, m_txtPID, m_unitExp)
    METHODS(CanvasPage_ProfileUserInfo, OnClickCopyPID)
};

// A small panel about the account's experience, which hides when it is touched. Its template fills the labels. No
// template has this component yet.
class UIUnit_AccountExpInfo : public UIBase {
    void OnClickTouch() { SetActive(false); }

    Child<Text> m_txtNextExp;
    Child<Text> m_txtCurrentExp;
    FIELDS_OF(UIUnit_AccountExpInfo, UIBase, m_txtNextExp, m_txtCurrentExp)
    METHODS(UIUnit_AccountExpInfo, OnClickTouch)
};
