#pragma once
#include "app/messages/IHandleMessage.h"
#include "lobby/frame/HideTweens.h"
#include "lobby/home/LobbyUnits.h"

class ParentSet;
class SpineManager;
class UIUnit_AchievementLobbySlot;
class UIUnit_LineNotice;
struct Season;
struct SeasonInfo;

// The lobby's view: the player's fighter in the middle, the menus at the left, and season, goals and the way into a
// fight at the right.
class UIView_Lobby_2 : public UIBase, public IHandleMessage {
public:
    // Empties the menus and the goals, and shows what OnClickHide has hidden.
    void Initialize() override;

    // Appends a button to the bottom row or the side column. The buttons of earlier visits are used again.
    void AddMenu(std::string name, std::string icon, std::string moveTarget, bool isBottom);

    // Puts the event button behind the menus.
    void SetEventButtonLocation();
    void ShowEventPage(bool show);

    void EnableController(bool isEquipped, bool needCharge);

    void ShowSeasonInfo(bool show) { m_unitSeasonInfo->SetActive(show); }

    void SetSeasonInfo(const Season& season);
    void SetBattleStatus(const SeasonInfo& record);

    void SetSeasonBlock(bool isBlocked) { m_unitSeasonInfo->SetBlock(isBlocked); }

    void SetSeasonTier(int32_t tierIndex) { m_unitSeasonInfo->SetTierIcon(tierIndex); }

    // Shows the lobby fighter and the background that the player has chosen.
    void SetSpine();

    void SetAchievement();
    void ShowLineNotice();

    // Asks the server for the action points at the moment when a battle pass no longer raises them.
    void SetPassEndTime();

    void PlayLobbyZoomInSound();
    void StopLobbyZoomInSound();

    void SetOnClickOpenPopupStore(Then<> action) { m_unitPopupStore->onClick = std::move(action); }

    void EnablePopupStoreInfo(bool enable) { m_unitPopupStore->SetActive(enable); }

    void EnablePopupStoreRemainTime(bool enable) { m_unitPopupStore->EnableRemainTime(enable); }

    void EnablePopupStoreSoldOut(bool enable) { m_unitPopupStore->EnableSoldOut(enable); }

    void SetPopupStoreInfo(std::string title, std::string remainTime, std::string_view iconPath)
    {
        m_unitPopupStore->SetInfo(std::move(title), std::move(remainTime), iconPath);
    }

    void SetPopupStoreRemain(std::string text) { m_unitPopupStore->SetRemain(std::move(text)); }

    void SetOnClickHideCallback(Then<> action) { m_onClickHide = std::move(action); }

    void SetOnClickChangeOffsetCallback(Then<> action) { m_onClickChangeOffset = std::move(action); }

    void SetOnClickEventPage(Then<> action) { m_onClickEventPage = std::move(action); }

    void SetOnClickModeSelect(Then<> action) { m_onClickModeSelect = std::move(action); }

    // Slides the menus and the top menu away and leaves the screen to the fighter, or brings them back.
    void OnClickHide();

    // Asks whether the player wants to quit.
    bool EscapeEvent() override;

    void HandleMessage(const Telegram& telegram) override;
    void OnFrame() override;
    void OnEnabled() override;
    void OnDisabled() override;

    // Nothing calls this yet.
    void SetPopupStoreRemainTime(std::string text) { m_unitPopupStore->SetRemainTime(std::move(text)); }

private:
    // One of the two places for menu buttons.
    struct MenuBar {
        UIUnit_LobbyMenu* TakeButton();

        std::vector<Ref<UIUnit_LobbyMenu>> buttons;
        Ref<SceneObject> model;
        Ref<Transform> parent;
        FIELDS(MenuBar, buttons, model, parent)
    };

    // A wide screen shows the fighter larger.
    void ScaleFighter();

    void SetChangeOffest(bool isBasic);
    Routine WatchPassEnd();
    void OnClickChangeOffset();
    void OnClickFighter();

    void OnClickModeSelect() { m_onClickModeSelect(); }

    void OnClickEventPage() { m_onClickEventPage(); }

    Then<> m_onClickHide;
    Then<> m_onClickChangeOffset;
    Then<> m_onClickEventPage;
    Then<> m_onClickModeSelect;

    // The fighter stands in its usual place.
    bool m_offsetValue = true;

    bool m_showMMR = false;
    DateTime m_passEndTime;
    RoutineHandle m_passWatch;

    MenuBar m_side;
    MenuBar m_bottom;
    HideTweens m_hide;
    std::vector<Ref<ParentSet>> m_movables;
    std::vector<Ref<UIUnit_AchievementLobbySlot>> m_achievementSlots;
    Child<SpineManager> m_spine;
    Child<Transform> m_trFighterScale;
    Child<RawImage> m_rawBG;
    Child<Text> m_txtMMR;
    Child<UIUnit_CorvaneSeasonInfo> m_unitSeasonInfo;
    Child<UIUnit_LobbyTime> m_unitTime;
    Child<UIUnit_LineNotice> m_unitLineNotice;
    Child<UIUnit_PopupStoreInfo> m_unitPopupStore;
    Child<UIUnit_Penalty> m_unitPenalty;
    Child<SceneObject> m_btnEventPage;
    Child<SceneObject> m_objControllerConnected;
    Child<SceneObject> m_objControllerNeedCharge;
    Child<SceneObject> m_objNoController;
    Child<AudioSource> m_voiceSource;
    Child<AudioSource> m_zoomInSource;
    FIELDS_OF(UIView_Lobby_2, UIBase, m_side, m_bottom, m_hide, m_movables, m_spine, m_trFighterScale, m_rawBG,
              m_txtMMR, m_unitSeasonInfo, m_unitTime, m_unitLineNotice, m_unitPopupStore, m_unitPenalty, m_btnEventPage,
              m_objControllerConnected, m_objControllerNeedCharge, m_objNoController, m_voiceSource, m_zoomInSource)
    METHODS(UIView_Lobby_2, OnClickHide, OnClickChangeOffset, OnClickFighter, OnClickModeSelect, OnClickEventPage)
};
