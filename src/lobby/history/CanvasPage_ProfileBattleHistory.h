#pragma once
#include "app/ui/UIBase.h"
#include "data/model/profile/BattleHistoryData.h"
#include "engine/base/Event.h"
#include "engine/math/Math.h"
#include "engine/scene/Child.h"

class WebCall;

// The profile's page that lists the battles of one mode and season.
class CanvasPage_ProfileBattleHistory : public UIBase {
public:
    // Fills the lists of modes and seasons, and empties that of the battles.
    void InitDropDownList(int32_t currentSeason);

    // `battles` holds those of all pages up to `page`.
    void SetBattleHistory(std::vector<GameData::BattleHistoryData> battles, bool isLastPage, int32_t page);

    // The battles fade out if the call for those of another mode or season takes long.
    void AwaitBattleHistory(const WebCall& call);

    // Neither raises an event.
    void SelectMode(int32_t modeIndex);
    void SelectSeason(int32_t season);

    void HideDorpDownList();
    void OnCreated() override;

    Event<int32_t> onChangeBattleHistoryMode;
    Event<int32_t> onChangeBattleHistorySeason;
    Event<> onChangeBattleHistoryPage;

private:
    void InitModeList();
    void SetBattleHistoryTitle(int32_t page);
    void OnChangeMode(int32_t option);
    void OnChangeSeason(int32_t option);
    void OnValueChanged(float scrolled);

    void OnMorePage() { onChangeBattleHistoryPage.Raise(); }

    // The mode of each option.
    std::vector<int32_t> m_modes;

    int32_t m_currentSeason = 0;
    bool m_isLastPage = true;

    Child<ScrollGrid> m_unitBattleHistory;
    Child<SceneObject> m_objEmpty;
    Child<Button> m_objMorePageButton;
    Child<Text> m_txtTitle;
    Child<Dropdown> m_dropDownMode;
    Child<Dropdown> m_dropDownSeason;
    FIELDS_OF(CanvasPage_ProfileBattleHistory, UIBase, m_unitBattleHistory, m_objEmpty, m_objMorePageButton, m_txtTitle,
              m_dropDownMode, m_dropDownSeason)
    METHODS(CanvasPage_ProfileBattleHistory, (OnChangeMode, m_dropDownMode), (OnChangeSeason, m_dropDownSeason),
            (OnMorePage, m_objMorePageButton))
};
