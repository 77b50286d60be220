#pragma once
#include "app/messages/IHandleMessage.h"
#include "app/ui/Then.h"
#include "app/ui/UIBase.h"
#include "core/ids.h"
#include "core/time/DateTime.h"
#include "data/model/rewards/ShortCutData.h"
#include "engine/scene/Child.h"

#include <optional>

class UIUnit_MiddleTierIcon;
class UIUnit_NewMark;

// A button of the lobby's menus.
class UIUnit_LobbyMenu : public UIBase {
public:
    void SetIcon(std::string spriteName);
    void SetName(std::string name);
    void SetNewMark(std::vector<NewMarkUIType> types);

    void SetShortcut(GameData::ShortCutData target) { m_shortcut = std::move(target); }

private:
    void OnClickMenu();

    GameData::ShortCutData m_shortcut;

    Child<Image> m_imgIcon;
    Child<Text> m_txtName;
    Child<UIUnit_NewMark> m_unitNewMark;
    FIELDS_OF(UIUnit_LobbyMenu, UIBase, m_imgIcon, m_txtName, m_unitNewMark)
    METHODS(UIUnit_LobbyMenu, OnClickMenu)
};

// The season, the time that is left of it, and how the player has done in it.
class UIUnit_CorvaneSeasonInfo : public UIBase {
public:
    void SetSeasonInfo(int32_t season, std::optional<DateTime> endTime);
    void SetTotalBattleStatus(int32_t consecutiveWins, int32_t wins);
    void SetTierIcon(int32_t tierIndex);
    void SetBlock(bool isBlocked);

private:
    Child<Text> m_txtSeason;
    Child<Text> m_txtRemainTime;
    Child<Text> m_txtConsecutiveWins;
    Child<Text> m_txtWins;
    Child<UIUnit_MiddleTierIcon> m_unitTierIcon;
    Child<SceneObject> m_objSeasonEvent;
    Child<SceneObject> m_objBlock;
    FIELDS_OF(UIUnit_CorvaneSeasonInfo, UIBase, m_txtSeason, m_txtRemainTime, m_txtConsecutiveWins, m_txtWins,
              m_unitTierIcon, m_objSeasonEvent, m_objBlock)
};

// The clock that shows the device's time while the menus are hidden.
class UIUnit_LobbyTime : public UIBase {
public:
    // Starts or stops the clock.
    void SetDateTime(bool isUpdate);

    bool IsUpdate() const { return m_isUpdate; }

    void OnFrame() override;

private:
    void Refresh();

    bool m_isUpdate = false;
    float m_sinceRefresh = 0; // seconds

    Child<Text> m_txtTime;
    Child<Text> m_txtDate;
    FIELDS_OF(UIUnit_LobbyTime, UIBase, m_txtTime, m_txtDate)
};

// The banner of the limited offer.
class UIUnit_PopupStoreInfo : public UIBase {
public:
    void SetInfo(std::string title, std::string remainTime, std::string_view iconPath);
    void SetRemain(std::string text);
    void SetRemainTime(std::string text);
    void EnableRemainTime(bool enable);
    void EnableSoldOut(bool enable);

    Then<> onClick;

private:
    void OnClickBanner() { onClick(); }

    Child<Text> m_txtTitle;
    Child<Text> m_txtRemain;
    Child<Text> m_txtRemainTime;
    Child<RawImage> m_rawIcon;
    std::vector<Child<SceneObject>> m_objSoldOut = Parts<SceneObject>(1);
    FIELDS_OF(UIUnit_PopupStoreInfo, UIBase, m_txtTitle, m_txtRemain, m_txtRemainTime, m_rawIcon, m_objSoldOut)
    METHODS(UIUnit_PopupStoreInfo, OnClickBanner)
};

// Counts down a matching penalty.
class UIUnit_Penalty : public UIBase, public IHandleMessage {
public:
    // Shows the penalty that is running, until it ends.
    void UpdateDodgePenaltyTime();

    void SetPenaltyTime(std::string text);
    void OnEnabled() override;
    void OnDisabled() override;

    // A penalty can also begin while the lobby is shown.
    void HandleMessage(const Telegram&) override { UpdateDodgePenaltyTime(); }

private:
    Routine CountDown();

    RoutineHandle m_countdown;

    Child<SceneObject> m_objPenalty;
    Child<Text> m_txtPenaltyTime;
    FIELDS_OF(UIUnit_Penalty, UIBase, m_objPenalty, m_txtPenaltyTime)
    METHODS(UIUnit_Penalty, UpdateDodgePenaltyTime)
};
