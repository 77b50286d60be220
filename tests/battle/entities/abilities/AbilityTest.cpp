#include "../../WithDuelClock.h"
#include "../BareFighter.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/entities/abilities/Abilities.h"
#include "core/ids/battle.h"
#include "core/ids/fighters.h"
#include "core/ids/tables.h"
#include "data/tables/battle/GameInfoModeTable.h"

namespace {
using PassiveAbilities = WithDuelClock;

Character* MakeFighterWithLowHpBonus(const char* setting)
{
    InGameManager::ModeType = ModeType::Multi_SingleMatch;
    TableData::GameInfoModeTable::SetRows({
        {.gameinfoModeIndex = int32_t(GameInfoModeType::HpLessActiveAbilityAttack), .modeSetting1 = setting},
    });
    Character* fighter = MakeBareFighter();
    fighter->SetHpLessActiveAbility();
    InGameManager::ModeType = ModeType::None;
    return fighter;
}

float AttackBonus(const Character* fighter)
{
    return float(fighter->Stats()->GetAppend(BattleStat::AttackR));
}
} // namespace

TEST_F(PassiveAbilities, LowHitPointsSwitchTheBonusOnForGood)
{
    struct Case {
        const char* what;
        const char* setting;
        int32_t hp;
        float bonus;
    };

    const Case cases[] = {
        {"above the threshold", "0.3,500", 301, 0},          {"exactly at it", "0.3,500", 300, 500},
        {"further parts are ignored", "0.3,500,7", 10, 500}, {"a threshold alone", "0.3", 10, 0},
        {"a threshold that is no number", "low,500", 10, 0},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Character* fighter = MakeFighterWithLowHpBonus(c.setting);
        fighter->SyncHP(c.hp);
        fighter->AbilityManager->Update();
        fighter->SyncHP(1000);
        fighter->AbilityManager->Update();
        EXPECT_EQ(AttackBonus(fighter), c.bonus);

        fighter->AbilityManager->Release();
        EXPECT_EQ(AttackBonus(fighter), 0);
    }
}

TEST_F(PassiveAbilities, ABonusCountsOnceThroughRollbacksAndRefreshes)
{
    SyncSimulation::GameStateObjectPool::Allocate(12);
    Character* fighter = MakeFighterWithLowHpBonus("0.3,500");
    AbilityManager& abilities = *fighter->AbilityManager;
    SyncClock::current->m_currentFrame = 1;
    abilities.SerializeMemento();

    abilities.Apply(0);
    abilities.Apply(0);
    EXPECT_EQ(AttackBonus(fighter), 500);
    fighter->RefreshingProperty();
    EXPECT_EQ(AttackBonus(fighter), 500);

    abilities.DeSerializeMemento();
    abilities.DeSerializeMemento();
    EXPECT_EQ(AttackBonus(fighter), 0);
}

TEST_F(PassiveAbilities, ADrainTicksOnceInEachInterval)
{
    SyncClock::current->m_currentFrame = 7;
    SyncClock::current->m_fixedTime = 1 / 60.0f;
    Character* fighter = MakeBareFighter();
    AbilityDot drain;
    drain.Initialize(fighter, AbilityDotType::Hp, 0.5f, 10, std::nullopt, std::nullopt);

    std::vector<int32_t> ticks;
    for (int32_t frame = 7; frame < 90; ++frame) {
        SyncClock::current->m_currentFrame = frame;
        const Fixed64 before = fighter->currentHp();
        drain.Update();
        drain.Update();
        if (fighter->currentHp() != before)
            ticks.push_back(frame);
    }
    EXPECT_EQ(ticks, (std::vector{23, 53, 83}));
    EXPECT_EQ(float(fighter->currentHp()), 970);
}
