#include "bots/PracticeTour.h"

#include "battle/combat/managers/InGameManager.h"
#include "battle/entities/fighter/Character.h"
#include "bots/Player.h"
#include "core/ids/scenes.h"
#include "core/ids/views.h"
#include "core/text/Format.h"
#include "core/time/SyncClock.h"
#include "data/tables/fighters/CharacterTable.h"
#include "modes/tutorial/TutorialController.h"

namespace bots {
void OpenPractice(Player& player)
{
    player.Tap("V_Lobby_canvas/Fight");
    player.Tap("P_BattleModeSelect_canvas/m_unitSlots0");

    // A player who has skipped the tutorial is offered it again.
    if (TutorialController::IsSkipped)
        player.Tap("P_SystemPopup/Practice");
    player.WaitFor(eUIType::P_PracticeSelect_canvas);
}

void WaitForFight(Player& player)
{
    player.WaitUntil("the round to start", [] { return SyncClock::current->m_enableSync; }, 30);
}

void LandAHit(Player& player)
{
    const Character* mine = InGameManager::Instance()->currentControlCharacter();
    const Character* other = InGameManager::Instance()->currentOtherCharacter();

    // On the screen x grows to the left.
    const Key forward = other->position().x < mine->position().x ? Key::RightArrow : Key::LeftArrow;
    Input::PutKey(forward, true);
    player.WaitUntil("the fighters to meet", [&] { return std::abs(mine->position().x - other->position().x) < 1; });
    Input::PutKey(forward, false);

    const Fixed64 before = other->currentHp();
    player.Press(Key('a'));
    player.WaitUntil("the attack to hit", [&] { return other->currentHp() < before; });
}

namespace {
// Counts what one fighter deals out, by watching the hit points of the other.
struct SparringScore {
    void Watch()
    {
        const auto hp = static_cast<int32_t>(static_cast<float>(victim->currentHp()));
        const int32_t lost = std::exchange(lastHp, hp) - hp;
        if (lost <= 0)
            return;
        ++hits;
        damage += lost;
    }

    std::string Line() const { return core::FormatInvariant("{0} {1} hits, {2:n0} damage", name, hits, damage); }

    std::string name;
    Ref<Character> victim;
    int32_t lastHp = 0;
    int32_t hits = 0;
    int32_t damage = 0;
};
} // namespace

std::string Spar(Player& player, int32_t seconds)
{
    constexpr std::string_view Attacks = "aaaqaaawaaae";
    constexpr int32_t FramesPerAttack = 15;
    Character* mine = InGameManager::Instance()->currentControlCharacter();
    Character* other = InGameManager::Instance()->currentOtherCharacter();
    SparringScore own{TableData::CharacterTable::Find(mine->Index())->name(), other};
    SparringScore partner{TableData::CharacterTable::Find(other->Index())->name(), mine};

    player.Tap("Partner");
    player.Tap("Fight back");
    for (int32_t frame = 0; frame < seconds * 60; ++frame) {
        const float ahead = other->position().x - mine->position().x;
        Input::PutKey(Key::RightArrow, ahead < -1.2f);
        Input::PutKey(Key::LeftArrow, ahead > 1.2f);
        Input::PutKey(Key(Attacks[frame / FramesPerAttack % Attacks.size()]), frame % FramesPerAttack < 2);
        player.Frames(1);
        own.Watch();
        partner.Watch();
    }
    Input::PutKey(Key::RightArrow, false);
    Input::PutKey(Key::LeftArrow, false);
    if (own.hits == 0)
        throw Player::Stuck("no attack has hit the practice partner");
    return own.Line() + " - " + partner.Line();
}

void PlayPractice(Player& player, const std::function<void()>& fight)
{
    OpenPractice(player);
    player.Tap("P_PracticeSelect_canvas/Start");
    WaitForFight(player);
    if (fight)
        fight();
    else
        LandAHit(player);

    player.Back();
    player.Tap("P_SystemPopup/m_objOkBtn");
    player.WaitFor(SceneType::Lobby);
}
} // namespace bots
