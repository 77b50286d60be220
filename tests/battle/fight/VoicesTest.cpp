// The cries of the fighters.
#include "app/messages/TelegramCenter.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/tables/fighters/CharacterProto.h"
#include "tests/battle/support/ScriptedFight.h"

#include <gmock/gmock.h>

namespace {
// Counts the voices that are heard.
struct VoiceCounter : IHandleMessage {
    VoiceCounter() { TelegramCenter::Instance()->AddObserver(this, TelegramMessage::UI::ShowVoiceCaption); }

    void HandleMessage(const Telegram&) override { ++voices; }

    int32_t voices = 0;
};

struct Voices : testing::Test {
    Voices()
    {
        row = *fighter.CharacterData()->CharacterTableData;
        row.damageVoice01 = row.deadVoice01 = "Prefabs/SND/UI/UI_Fx_Button_Back";
        row.damageVoiceRate01 = row.deadVoiceRate01 = 10000;
        row.damageVoiceRate02 = row.damageVoiceRate03 = 0;
        fighter.CharacterData()->CharacterTableData = &row;
    }

    size_t DamageVoices() const { return fighter.voices.GetReactionVoice({}).size(); }

    CharacterProto row;
    ScriptedFight fight;
    Character& fighter = fight.Left();
};

TEST_F(Voices, LoadWhileTheFighterIsOnTheBench)
{
    fighter.voices.SetHitSound();
    fighter.SetActiveObject(false);
    fight.TickTimes(5);
    fighter.SetActiveObject(true);
    fight.TickTimes(30);
    EXPECT_EQ(DamageVoices(), 1);
}

TEST_F(Voices, AKnockOutIsCriedOutOnceHoweverOftenItRuns)
{
    fighter.voices.SetHitSound();
    for (int32_t frame = 0; frame < 60; ++frame)
        fight.Step();
    ASSERT_EQ(DamageVoices(), 1);

    const VoiceCounter heard;
    const auto knockOut = [&] {
        const int32_t certain = fight.Frame();
        for (int32_t run = 0; run < 4; ++run) {
            fight.Guess({});
            fighter.SetCurrentHP(0);
            fighter.OnDeadCheck(&fight.Right(), nullptr);
            fight.Restore(certain);
            Application::Step();
        }
    };
    knockOut();
    EXPECT_EQ(heard.voices, 1);

    // That one was taken back for good, and the real one comes later.
    for (int32_t frame = 0; frame < 60; ++frame)
        fight.Step();
    knockOut();
    EXPECT_EQ(heard.voices, 2);
}
} // namespace
