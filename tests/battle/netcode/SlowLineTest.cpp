// What a player sees and hears of a fight whose opponent's inputs arrive late.
#include "battle/entities/fighter/Character.h"
#include "tests/battle/support/HeldPad.h"
#include "tests/battle/support/RandomPlayer.h"

#include <gmock/gmock.h>

namespace {
using SyncSimulation::NetCodeType;

// Counts the blows that a fighter's body is heard to take. Each draws a clip that wasn't heard lately.
class HeardBlows {
public:
    explicit HeardBlows(Character& fighter) : m_fighter(fighter) {}

    // Call it after each frame of the engine.
    void Listen()
    {
        for (size_t group = 0; group < Groups.size(); ++group) {
            std::vector<bool> used;
            for (const RandomClip* clip : m_fighter.voices.GetHitSoundList(Groups[group]))
                used.push_back(clip->isUsed);
            if (std::exchange(m_used[group], used) != used)
                ++count;
        }
    }

    int32_t count = 0;

private:
    static constexpr std::array<std::string_view, 2> Groups = {"Hit", "Heavy"};

    Character& m_fighter;
    std::array<std::vector<bool>, 2> m_used;
};

// Where a fighter's body is drawn, and where the fight has it.
struct BodyPlace {
    explicit BodyPlace(const Character& fighter)
        : fight(fighter.position()), drawn(fighter.transform->PointToWorld(fighter.m_meshRoot->DrawnLocal().position))
    {}

    Vec3 fight;
    Vec3 drawn;
};

struct Impression {
    int32_t frames = 0;

    // For the own fighter and the opponent: how often a picture was corrected by more than 20 cm, and how often a body
    // was drawn so much farther than it has moved in the fight.
    std::array<int32_t, 2> corrections{};
    std::array<int32_t, 2> leaps{};

    int32_t blowsHeard = 0;
    int32_t blowsLanded = 0;
};

struct Line {
    int32_t delay = 0; // frames, one way
    NetCodeType role = NetCodeType::Player;
};

constexpr float Jump = 0.2f; // metres

// Plays up to `length` frames against an opponent who runs in step, but whose inputs arrive late.
Impression Play(const Line& line, Fighter left, Fighter right, int32_t seed, int32_t length)
{
    Impression all;
    std::vector<FrameInputs> inputs;
    {
        ScriptedFight fight({.left = left, .right = right, .role = line.role});
        NetCodeBase& service = fight.Service();
        RandomPlayer player(seed);
        RandomPlayer opponent(~seed);
        HeldPad pad(fight.Local());
        std::array<HeardBlows, 2> ears = {HeardBlows(fight.Local()), HeardBlows(fight.Remote())};
        const std::array<Character*, 2> fighters = {&fight.Local(), &fight.Remote()};
        std::deque<std::pair<int32_t, NetCodeBase::InputData>> underWay; // by arrival
        for (int32_t now = 0; now < length && !fight.IsOver(); ++now) {
            const PadInput move = opponent.Next(fight.Remote(), fight.Local());
            underWay.push_back({now + line.delay, {{move.stick, 0}, move.action, now + service.delayBufferSize + 1}});

            std::array<BodyPlace, 2> before = {BodyPlace(*fighters[0]), BodyPlace(*fighters[1])};
            for (; !underWay.empty() && underWay.front().first <= now; underWay.pop_front())
                service.ReceiveInputData({&underWay.front().second, 1});
            std::array<Vec3, 2> corrected = {fighters[0]->position(), fighters[1]->position()};
            pad.Hold(player.Next(fight.Local(), fight.Remote()));
            fight.Tick();
            for (size_t i : {0, 1}) {
                const BodyPlace after(*fighters[i]);
                all.corrections[i] += Length(corrected[i] - before[i].fight) > Jump;
                const Vec3 drawnWay = after.drawn - before[i].drawn;
                all.leaps[i] += Length(drawnWay - (after.fight - corrected[i])) > Jump;
                ears[i].Listen();
            }
        }
        all.frames = fight.Frame();
        all.blowsHeard = ears[0].count + ears[1].count;
        for (int32_t i = 0; i < std::min<int32_t>(service.ConfirmFrame, all.frames); ++i)
            inputs.push_back({{service.MyInputs()[i].joystickDir.x, service.MyInputs()[i].animationState},
                              {service.OtherInputs()[i].joystickDir.x, service.OtherInputs()[i].animationState}});
    }

    ScriptedFight fight({.left = left, .right = right});
    std::array<HeardBlows, 2> ears = {HeardBlows(fight.Local()), HeardBlows(fight.Remote())};
    for (const FrameInputs& input : inputs) {
        if (fight.IsOver())
            break;
        fight.Step(input);
        for (HeardBlows& each : ears)
            each.Listen();
    }
    all.blowsLanded = ears[0].count + ears[1].count;
    return all;
}

TEST(SlowLine, Measure)
{
    for (const NetCodeType role : {NetCodeType::Player, NetCodeType::TeamPlayer}) {
        for (const int32_t delay : {0, 3, 6, 9}) {
            Impression sum;
            for (const auto& [left, right] : {std::pair(Fighter::Ash, Fighter::Bolt),
                                              {Fighter::Slate, Fighter::Wren},
                                              {Fighter::Pike, Fighter::Moss}}) {
                const Impression one = Play({delay, role}, left, right, 5, 1800);
                sum.frames += one.frames;
                for (size_t i : {0, 1}) {
                    sum.corrections[i] += one.corrections[i];
                    sum.leaps[i] += one.leaps[i];
                }
                sum.blowsHeard += one.blowsHeard;
                sum.blowsLanded += one.blowsLanded;
            }
            fmt::print("{} {} ms: {:.1f} s, corrected {} {}, leaps {} {}, blows {} of {}\n",
                       role == NetCodeType::Player ? "duel" : "team", delay * 1000 / 60, sum.frames / 60.0,
                       sum.corrections[0], sum.corrections[1], sum.leaps[0], sum.leaps[1], sum.blowsHeard,
                       sum.blowsLanded);
        }
    }
}
} // namespace
