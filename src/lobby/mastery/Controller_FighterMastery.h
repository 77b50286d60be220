#pragma once
#include "app/scenes/ScreenController.h"
#include "core/ids.h"
#include "core/ids/account.h"
#include "data/model/fighters/Cards.h"

class UIView_FighterMastery;

// The fighter and the tier that the mastery screen shows.
struct Model_FighterMastery {
    ::CharacterData::CardPtr CharacterData;
    AccountTierGrade SelectTierGrade = AccountTierGrade::Bronze;
};

// The mastery screen of one fighter: chooses the tier to inspect, equips a passive, and leads to the board.
class Controller_FighterMastery : public ScreenController {
public:
    bool Enter(const SceneParam* argument) override;
    void OpenUI() override;
    void HandleMessage(const Telegram& telegram) override;

private:
    void PreselectPassive();
    void RefreshSelectTireUI();
    void RefreshSelectPassive();
    void ClickFighterMasteryTier(AccountTierGrade grade);
    void Enchant();
    void SelectPassive(int32_t passiveIndex);
    void EquipPassive();

    Model_FighterMastery Model;
    Ref<UIView_FighterMastery> m_view;
};
