#include "bots/opponents/Opponent.h"

#include "app/settings/OptionManager.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/entities/fighter/Character.h"
#include "battle/ui/input/InputController.h"
#include "bots/MatchTour.h"
#include "bots/Pace.h"
#include "bots/Player.h"
#include "bots/StartTour.h"
#include "bots/Unattended.h"
#include "bots/opponents/ComputerPad.h"
#include "bots/opponents/Skill.h"
#include "core/ids/settings.h"
#include "core/io/PathUtil.h"

namespace bots {
namespace opponent {
std::string FileIn(const std::string& dataFolder)
{
    return dataFolder + "/opponent.json";
}

OpponentTask ReadTask(const std::string& dataFolder)
{
    OpponentTask task;
    if (!FileUtils::Load(FileIn(dataFolder), task))
        throw Player::Stuck("there is no task for an opponent in " + dataFolder);
    return task;
}

// Gives the fighter of this round into the computer's hands. Who only watches a round holds a pad that does nothing.
void TakePad(int32_t seed, const OpponentSkill& skill)
{
    InGameManager* battle = InGameManager::Instance();
    const Ref fighter = battle->currentControlCharacter();
    const Ref opponent = battle->currentOtherCharacter();
    if (!fighter || !opponent || !fighter->inputController)
        return;
    const auto plan = std::make_shared<PlanPlayer>(static_cast<Fighter>(fighter->CharacterCardIndex()), seed, skill);
    fighter->inputController->SetExternalInput(std::make_unique<ComputerPad>(
        [=] { return fighter && opponent ? plan->Next(*fighter, *opponent) : PadInput(); }));
}

void Play(Player& player, const OpponentTask& task)
{
    constexpr int32_t SpeedUntilSearch = 8;
    Pace pace(player, SpeedUntilSearch);
    const MatchMode mode = task.isTeamMatch ? MatchMode::Team : MatchMode::Single;
    PlayToTitle(player);
    EnterLobby(player);
    OptionManager::Instance()->SetValue(SettingType::AutoGuard, 0);
    pace.speed = task.speed;
    FindMatch(player, mode);

    // A person wonders for a moment whom to take.
    Random dice;
    dice.Seed(task.seed);
    PickFighters(player, mode, task.picks, [&] { player.Wait(dice.Range(0.8f, 2.5f)); });
    for (int32_t round = 1; WaitForRound(player); ++round) {
        TakePad(task.seed + round, SkillFor(task.rating));
        WaitForRoundEnd(player);
    }
    WaitForResult(player);
}
} // namespace opponent

bool OpponentTask::Save(const std::string& dataFolder) const
{
    return FileUtils::Save(opponent::FileIn(dataFolder), *this);
}

bool PlayOpponent(const std::string& dataFolder)
{
    return PlayScript([&](Player& player) { opponent::Play(player, opponent::ReadTask(dataFolder)); });
}
} // namespace bots
