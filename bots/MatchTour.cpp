#include "bots/MatchTour.h"

#include "app/scenes/SceneManager.h"
#include "battle/combat/controllers/Battle.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/entities/fighter/Character.h"
#include "battle/netcode/loop/NetCodeBase.h"
#include "battle/netcode/loop/NetCodeManager.h"
#include "bots/Player.h"
#include "core/ids/account.h"
#include "core/ids/scenes.h"
#include "core/ids/views.h"
#include "data/model/match/Multi_DuelModeModel.h"
#include "engine/math/Random.h"
#include "engine/scene/World.h"
#include "modes/duel/Controller_Multi_Duel.h"
#include "modes/duel/Scene_Multi_Duel.h"
#include "modes/matching/MatchingController.h"
#include "modes/single/CanvasUnit_SingleMatchFighter.h"

namespace bots {
static const Multi_DuelModeModel& DuelModel()
{
    const NetCodeBase* service = NetCodeManager::GetService();
    if (!service || !service->SceneMultiDuel)
        throw Player::Stuck("the duel has ended before its result");
    return *service->SceneMultiDuel->Controller()->model;
}

static bool IsRoundRunning()
{
    return !DuelModel().IsGameEnd() && NetCodeManager::GetService()->m_enableSync &&
           !NetCodeManager::GetService()->RoundEnd;
}

bool IsInRound()
{
    const NetCodeBase* service = NetCodeManager::GetService();
    return SceneManager::IsCurrentScene(SceneType::Multi_Duel) && service && service->SceneMultiDuel &&
           IsRoundRunning();
}

static Ref<CanvasUnit_SingleMatchFighter> FighterCell(int32_t place)
{
    for (const Ref<CanvasUnit_SingleMatchFighter>& cell : engine::World::FindAll<CanvasUnit_SingleMatchFighter>())
        if (cell->index == place && cell->IsRunning())
            return cell;
    return nullptr;
}

static bool IsPicked(int32_t place)
{
    const Ref<CanvasUnit_SingleMatchFighter> cell = FighterCell(place);
    return cell && cell->IsSelected();
}

// Taps the first of these widgets that is within reach, again and again until `isDone`. On a busy machine one tap isn't
// enough: the indicator of a late web call swallows it, or a slow ping brings up a warning.
static void TapUntil(Player& player, std::string_view what, const std::vector<std::string_view>& widgets,
                     const std::function<bool()>& isDone)
{
    constexpr int32_t FramesBetweenTaps = 30;
    int32_t frame = 0;
    const auto tapOn = [&] {
        if (isDone())
            return true;
        if (++frame % FramesBetweenTaps != 0)
            return false;
        player.PictureNewScreens();
        for (const std::string_view widget : widgets) {
            if (const auto place = Player::PlaceOf(widget)) {
                player.TapAt(*place);
                break;
            }
        }
        return false;
    };
    player.WaitUntil(what, tapOn, MatchPatience);
}

void FindMatch(Player& player, MatchMode mode)
{
    TapUntil(player, "the search to start",
             {"P_MysteryBoxNoti_canvas/Ok", "m_btnFind",
              mode == MatchMode::Single ? "P_BattleModeSelect_canvas/m_unitSlots1"
                                        : "P_BattleModeSelect_canvas/m_unitSlots2",
              "V_Lobby_canvas/Fight"},
             MatchingController::Matching);
    AcceptMatch(player);
}

void AcceptMatch(Player& player)
{
    TapUntil(player, "a match", {"m_btnAccept"}, [] { return !SceneManager::IsCurrentScene(SceneType::Lobby); });
}

// Only the player's own half answers. The second tap completes the order.
static void TapOrder(Player& player)
{
    for (const char* half : {"leftTeamTurnSelector", "rightTeamTrunSelector"})
        for (const int32_t slot : {0, 1})
            if (const auto place = Player::PlaceOf(fmt::format("{}/m_TurnList{}/Touch", half, slot)))
                player.TapAt(*place);
}

void AnswerMatchLobby(Player& player, const std::vector<int32_t>& places)
{
    if (Player::IsOpen(eUIType::V_SingleMatchReady_canvas))
        return TapOrder(player);
    for (const int32_t place : places)
        if (const Ref<CanvasUnit_SingleMatchFighter> cell = FighterCell(place); cell && !cell->IsSelected())
            return player.Tap(cell->object);
    if (const auto ready = Player::PlaceOf("m_btnReady"))
        player.TapAt(*ready);
}

void PickFighters(Player& player, MatchMode mode, const std::vector<int32_t>& places,
                  const std::function<void()>& beforePick)
{
    const auto canPick = [] { return FighterCell(0) && !Player::IsOpen(eUIType::P_WaitUser_canvas); };
    player.WaitUntil("everybody to enter the room", canPick, MatchPatience);
    for (const int32_t place : places) {
        if (beforePick)
            beforePick();
        player.Tap(FighterCell(place)->object);

        // The next pick goes into the next slot only when the server has confirmed this one.
        player.WaitUntil("the pick to be confirmed", [&] { return IsPicked(place); }, MatchPatience);
    }
    if (mode == MatchMode::Single) {
        player.Tap("m_btnReady");
        player.WaitFor(eUIType::V_SingleMatchReady_canvas, MatchPatience);
        TapOrder(player);
    }
    player.WaitFor(SceneType::Multi_Duel, MatchPatience);
    const auto isLoaded = [] { return NetCodeManager::GetService()->SceneMultiDuel != nullptr; };
    player.WaitUntil("the duel to load", isLoaded, MatchPatience);
}

bool WaitForRound(Player& player)
{
    player.WaitUntil("the next round", [] { return IsRoundRunning() || DuelModel().IsGameEnd(); }, MatchPatience);
    return IsRoundRunning();
}

FightingHands::FightingHands(int32_t seed)
{
    m_dice.Seed(seed);
}

// The turns begin with the round, and each lasts until a blow has met the guard. If both guarded at once, no blow would
// come.
static bool IsTurnToGuard(const Character& fighter, const Character& opponent)
{
    constexpr int32_t FramesBetweenGuards = 600;
    const NetCodeBase& service = *NetCodeManager::GetService();
    const int32_t mine = fighter.battle->LastGuardFrame();
    const int32_t theirs = opponent.battle->LastGuardFrame();
    const bool isMyTurn = mine == theirs ? service.IsMyPosLeft : mine < theirs;
    const bool isDue = mine == 0 || service.m_currentFrame > mine + FramesBetweenGuards;
    return isMyTurn && isDue && !opponent.IsDamaged();
}

void FightingHands::Move()
{
    // A skill that isn't ready does nothing.
    constexpr std::string_view Buttons = "aaaaaaaaqqwweerf";
    constexpr int32_t FramesPerChoice = 8;
    constexpr float Reach = 1.2f;

    const bool isRunning = IsInRound();
    float ahead = 0;
    bool isGuarding = false;
    if (isRunning) {
        const InGameManager* battle = InGameManager::Instance();
        const Character* fighter = battle->currentControlCharacter();
        const Character* opponent = battle->currentOtherCharacter();
        ahead = opponent->position().x - fighter->position().x;
        isGuarding = takesTurnsAtGuarding && std::abs(ahead) < 2 * Reach && IsTurnToGuard(*fighter, *opponent);
    }

    // With the option "Auto guard" a fighter guards by stepping back. On the screen x grows to the left.
    Input::PutKey(Key::RightArrow, isRunning && (isGuarding ? ahead > 0 : ahead < -Reach));
    Input::PutKey(Key::LeftArrow, isRunning && (isGuarding ? ahead < 0 : ahead > Reach));
    const int32_t step = m_frame++ % FramesPerChoice;
    if (step == 0)
        m_button = Key(Buttons[m_dice.Range(0, static_cast<int32_t>(Buttons.size()))]);
    Input::PutKey(m_button, isRunning && !isGuarding && std::abs(ahead) < 2 * Reach && step < FramesPerChoice - 2);
    Input::PutKey(Key('d'), isGuarding);
}

void FightRound(Player& player, int32_t seed)
{
    FightingHands hands(seed);
    WaitForRoundEnd(player, [&] { hands.Move(); });
}

void WaitForRoundEnd(Player& player, const std::function<void()>& eachFrame)
{
    const auto isOver = [&] {
        if (eachFrame)
            eachFrame();
        return !IsRoundRunning();
    };
    player.WaitUntil("the round's end", isOver, MatchPatience);
}

void WaitForResult(Player& player)
{
    TapUntil(player, "the result", {"P_TeamInterview_canvas"}, [] { return Player::IsOpen(eUIType::V_Result_canvas); });
}

std::string DescribeResult()
{
    const Multi_DuelModeModel& model = DuelModel();
    const bool hasWon = model.FinalResult == eGameResult::Win;
    return fmt::format("{} {} {}", model.GetMatchData(hasWon)->Name, model.WinCharacter ? "beats" : "draws with",
                       model.GetMatchData(!hasWon)->Name);
}

void LeaveResult(Player& player)
{
    WaitForResult(player);
    TapUntil(
        player, "the lobby",
        {"P_AccountLevelUp_canvas/OK", "P_TierChanger_canvas/OK", "V_ResultReward_canvas/Next", "V_Result_canvas/Next"},
        [] { return SceneManager::IsCurrentScene(SceneType::Lobby); });
    player.WaitFor(SceneType::Lobby, MatchPatience);
}
} // namespace bots
