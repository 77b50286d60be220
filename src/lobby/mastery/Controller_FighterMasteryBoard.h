#pragma once
#include "app/scenes/ScreenController.h"
#include "core/ids.h"
#include "core/ids/account.h"
#include "core/ids/fighters.h"
#include "data/model/fighters/Cards.h"

#include <memory>

class FighterMasteryData;
class FighterMasteryStatData;
class UIView_FighterMasteryBoard;

// The fighter, the tier and the stat that the board shows.
struct Model_FighterMasteryBoard {
    FighterMasteryData& GetData() const;

    // Returns null when the selected tier lacks the selected stat.
    std::shared_ptr<FighterMasteryStatData> GetStatData() const;

    ::CharacterData::CardPtr CharacterData;
    AccountTierGrade SelectGrade = AccountTierGrade::Bronze;
    FighterMasteryStatSlotType SelectStatType = FighterMasteryStatSlotType::Attack;
};

// The board screen: raises the selected stat of a fighter's mastery, and shows the outcome.
class Controller_FighterMasteryBoard : public ScreenController {
public:
    bool Enter(const SceneParam* argument) override;
    void OpenUI() override;
    void HandleMessage(const Telegram& telegram) override;

private:
    void RefreshView();
    void SelectStatSlot(FighterMasteryStatSlotType type);
    void ClickFighterMasteryTier(AccountTierGrade grade);
    void Enchant(int32_t seq);

    Model_FighterMasteryBoard Model;
    Ref<UIView_FighterMasteryBoard> m_view;
};
