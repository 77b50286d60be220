#include "peers/PracticeTour.h"

#include "battle/combat/managers/InGameManager.h"
#include "battle/entities/fighter/Character.h"
#include "core/time/SyncClock.h"
#include "peers/Player.h"

namespace peers {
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

void PlayPractice(Player& player)
{
    player.WaitFor(eUIType::P_PracticeSelect_canvas);
    player.Tap("P_PracticeSelect_canvas/Start");
    WaitForFight(player);
    LandAHit(player);
    for (const char skill : {'q', 'w', 'e'}) {
        player.Wait(1);
        player.Press(Key(skill));
    }

    player.Back();
    player.Tap("P_SystemPopup/m_objOkBtn");
    player.WaitFor(SceneType::Lobby);
}
} // namespace peers
