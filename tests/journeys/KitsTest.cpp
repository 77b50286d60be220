#include "app/settings/LocalPrefsManager.h"
#include "battle/combat/controllers/Battle.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/fighter/Character.h"
#include "bots/PracticeTour.h"
#include "data/tables/fighters/CharacterTable.h"
#include "tests/support/Journey.h"

namespace {
// A button of the pad, with the key and the game pad's button that press it.
struct SkillButton {
    std::string_view name;
    char key;
    int32_t gamePad;
};

constexpr SkillButton SkillButtons[] = {
    {"Combo", 'a', 0},  {"SkillA", 'q', 2},   {"SkillB", 'w', 3},      {"SkillC", 'e', 1},
    {"Finish", 'r', 4}, {"Ultimate", 'f', 5}, {"EscapeSkill", ' ', 8}, {"MaxModeSkill", 'z', 9},
};

enum class InputDevice { Keyboard, GamePad, Screen };

struct Kits : Journey, testing::WithParamInterface<InputDevice> {
    void Put(const SkillButton& button, bool isDown)
    {
        if (GetParam() == InputDevice::Keyboard)
            return Input::PutKey(Key(button.key), isDown);
        if (GetParam() == InputDevice::GamePad)
            return Input::PutKey(Key(int32_t(Key::JoystickButton0) + button.gamePad), isDown);
        if (isDown)
            m_finger = PlaceOf(fmt::format("V_Controller_canvas/{}/Button", button.name)).value_or(m_finger);
        Input::PutTouch(0, m_finger, isDown);
    }

    // Close to the partner, and with all that a skill costs, presses the button that many times.
    void Press(const SkillButton& button, int32_t times, int32_t framesDown)
    {
        Tap("Full rage");
        Tap("CoolTime");
        const auto ahead = [] { return Partner().position().x - Mine().position().x; };
        const Key forward = ahead() < 0 ? Key::RightArrow : Key::LeftArrow;
        Input::PutKey(forward, true);
        WaitUntil("the fighters to meet", [&] { return std::abs(ahead()) < 1.2f; });
        Input::PutKey(forward, false);
        for (; times > 0; --times) {
            Put(button, true);
            Frames(framesDown);
            Put(button, false);
            Frames(6);
        }
        Wait(0.3);
        WaitUntil("the end of the skill", [] { return Mine().IsIdle() && Partner().IsIdle(); });
    }

    // The fighter's skills that nobody has cast since `m_cast` was emptied.
    std::string Missing() const
    {
        std::string missing;
        for (const auto& skill : Mine().battle->skillList())
            if (!m_cast.contains(skill->object->name))
                missing += skill->object->name + " ";
        return missing;
    }

    static Character& Mine() { return *InGameManager::Instance()->currentControlCharacter(); }

    static Character& Partner() { return *InGameManager::Instance()->currentOtherCharacter(); }

    std::set<std::string> m_cast;
    Vec2 m_finger;
};

TEST_P(Kits, AreWithinReachOfTheDevice)
{
    StartInLobby();
    LocalPrefsManager::SetPracticeRightSelected(3);
    for (const CharacterProto& fighter : TableData::CharacterTable::Iter()) {
        LocalPrefsManager::SetPracticeLeftSelected(fighter.characterIndex);
        bots::PlayPractice(*this, [&] {
            m_cast.clear();
            afterFrame = [&] {
                if (const Skill* skill = Mine().currentSkill())
                    m_cast.insert(skill->object->name);
            };
            for (const SkillButton& button : SkillButtons) {
                Press(button, /*times=*/12, /*framesDown=*/6);
                Press(button, /*times=*/1, /*framesDown=*/60);
            }

            // A counter waits for a blow.
            if (!Missing().empty()) {
                Tap("Partner");
                Tap("Skill 3");
                Press(SkillButtons[1], /*times=*/1, /*framesDown=*/6);
            }
            EXPECT_EQ(Missing(), "") << fighter.name();
            afterFrame = {};
        });
    }
}

std::string NameOfDevice(const testing::TestParamInfo<InputDevice>& info)
{
    constexpr std::array names = {"Keyboard", "GamePad", "Screen"};
    return names.at(static_cast<size_t>(info.param));
}

INSTANTIATE_TEST_SUITE_P(, Kits, testing::Values(InputDevice::Keyboard, InputDevice::GamePad, InputDevice::Screen),
                         NameOfDevice);
} // namespace
