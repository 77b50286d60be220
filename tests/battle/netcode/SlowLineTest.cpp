// What a player sees and hears of a fight whose opponent's inputs arrive late.
#include "app/sound/SoundManager.h"
#include "core/ids/settings.h"
#include "engine/graphics/Renderer.h"
#include "engine/scene/World.h"
#include "tests/battle/support/DrawnPlace.h"
#include "tests/battle/support/HeldPad.h"
#include "tests/battle/support/RandomPlayer.h"

#include <gmock/gmock.h>

namespace {
using SyncSimulation::NetCodeType;

// Late inputs may move a blow by some frames. Up to this many, it counts as the same one, and must be heard only once.
bool IsSameBlow(int32_t frame, int32_t otherFrame)
{
    return std::abs(frame - otherFrame) <= 6;
}

struct HeardBlow {
    int32_t frame = 0;

    // A rollback had taken back an earlier blow, which was perhaps the same.
    bool isRepeated = false;

    // A rollback has taken back the frame.
    bool isTakenBack = false;
};

// Notes the blows that a fighter's body is heard to take. Each draws a clip that wasn't heard lately.
class HeardBlows {
public:
    explicit HeardBlows(Character& fighter) : m_fighter(fighter) {}

    // Call it at the end of each simulated frame.
    void Listen(int32_t frame)
    {
        bool isRepeated = false;
        for (HeardBlow& blow : blows) {
            blow.isTakenBack |= blow.frame >= frame;
            isRepeated |= blow.isTakenBack && IsSameBlow(blow.frame, frame);
        }
        for (size_t group = 0; group < Groups.size(); ++group) {
            std::vector<bool> used;
            for (const RandomClip* clip : m_fighter.voices.GetHitSoundList(Groups[group]))
                used.push_back(clip->isUsed);
            if (std::exchange(m_used[group], used) != used)
                blows.push_back({frame, isRepeated});
        }
    }

    std::vector<HeardBlow> blows;

private:
    static constexpr std::array<std::string_view, 2> Groups = {"Hit", "Heavy"};

    Character& m_fighter;
    std::array<std::vector<bool>, 2> m_used;
};

// Names what is seen and heard beside the fighters and their blows.
std::set<std::string> EffectsOf(const ScriptedFight& fight)
{
    std::set<std::string> effects;
    for (const ParticleSystem* each : World::FindAll<ParticleSystem>())
        if (each->IsPlaying())
            effects.insert(each->transform->Root()->object->name + "/" + each->object->name);
    for (const Character* fighter : {&fight.Left(), &fight.Right()}) {
        const std::string name = fighter->object->name;
        if (!fighter->VisibleMesh())
            effects.insert(name + " hidden");
        for (const Renderer* renderer : fighter->materials.m_renderers)
            for (const Material* material : renderer->materials)
                if (material->Get("_RimPower").x > 0.5f || material->Get("_OutlineColor").x > 0.25f)
                    effects.insert(name + " glowing");
    }
    if (SoundManager::Instance()->IsChangedVolume(ids::SettingType::BGM))
        effects.insert("quiet music");
    return effects;
}

// By frame.
using ShownEffectsOfFight = std::vector<std::set<std::string>>;

// Returns the effects that were shown too long, or were missing, for more than `most` frames on end.
std::set<std::string> WrongForLong(const ShownEffectsOfFight& seen, const ShownEffectsOfFight& real, int32_t most)
{
    std::set<std::string> wrong;
    std::map<std::string, int32_t> counts;
    for (size_t frame = 0; frame < std::min(seen.size(), real.size()); ++frame) {
        std::map<std::string, int32_t> now;
        std::vector<std::string> differences;
        std::ranges::set_symmetric_difference(seen[frame], real[frame], std::back_inserter(differences));
        for (const std::string& name : differences)
            if ((now[name] = counts[name] + 1) > most)
                wrong.insert(name);
        counts = std::move(now);
    }
    return wrong;
}

struct Hearing {
    int32_t missed = 0;
    int32_t doubled = 0;
};

// A guessed blow that never landed is heard all the same, which is no mistake.
Hearing CompareBlows(std::vector<HeardBlow> heard, const std::vector<HeardBlow>& landed)
{
    Hearing result;
    for (const HeardBlow& landing : landed) {
        const auto blow =
            std::ranges::find_if(heard, [&](const HeardBlow& each) { return IsSameBlow(each.frame, landing.frame); });
        if (blow == heard.end())
            ++result.missed;
        else
            heard.erase(blow);
    }
    for (const HeardBlow& landing : landed)
        result.doubled += std::ranges::any_of(
            heard, [&](const HeardBlow& each) { return each.isRepeated && IsSameBlow(each.frame, landing.frame); });
    return result;
}

struct Line {
    // An input takes effect three frames after it was made. So many frames are guessed until it arrives.
    int32_t GuessedFrames() const { return std::max(delay - 3, 0); }

    int32_t delay = 0; // frames, one way
    NetCodeType role = NetCodeType::Player;
    Fighter left = Fighter::Ash;
    Fighter right = Fighter::Bolt;

    // Plays another fight than the other lines, if it isn't 0.
    int32_t seed = 0;
};

struct Impression {
    // For the own fighter and for the opponent: the pictures that were corrected by more than 20 cm, and those in which
    // the body was drawn to move so much farther than in the fight.
    std::array<int32_t, 2> corrections{};
    std::array<int32_t, 2> leaps{};

    std::array<Hearing, 2> hearing;
    std::set<std::string> wrongEffects;
};

// Feet swing far around a body that hangs in a grip or falls from it, and a pelvis moves fast when a blow begins. Only
// a leap moves both.
struct DrawnPlaces {
    explicit DrawnPlaces(const Character& fighter)
        : feet(fighter.transform->PointToWorld(fighter.m_meshRoot->DrawnLocal().position)),
          pelvis(DrawnPlace(fighter.m_trBip001->FindBelow("Bip001 Pelvis")))
    {}

    float WayFrom(const DrawnPlaces& before) const
    {
        return std::min(engine::Length(feet - before.feet), engine::Length(pelvis - before.pelvis));
    }

    Vec3 feet;
    Vec3 pelvis;
};

// Plays against an opponent who runs in step, but whose inputs arrive late. Then plays the same inputs without a line.
Impression Play(const Line& line, int32_t seed)
{
    constexpr int32_t Length = 1500;
    constexpr float Jump = 0.2f; // metres
    constexpr int32_t LongestLag = 12;

    // A pulled body moves 0.3 m in a picture, and up to 0.25 m more while a correction runs out.
    const float drawnJump = line.GuessedFrames() > 0 ? 0.56f : 0.32f;
    const FightSetUp setUp{.left = line.left, .right = line.right, .hasFullRage = true, .role = line.role};
    Impression all;
    ShownEffectsOfFight seen(Length + 1);
    std::array<std::vector<HeardBlow>, 2> heard;
    std::vector<FrameInputs> inputs;
    {
        ScriptedFight fight(setUp);
        NetCodeBase& service = fight.Service();
        RandomPlayer player(seed);
        RandomPlayer opponent(~seed);
        HeldPad pad(fight.Local());
        const std::array<Character*, 2> fighters = {&fight.Local(), &fight.Remote()};
        std::array ears = {HeardBlows(fight.Local()), HeardBlows(fight.Remote())};
        fight.afterFrame = [&] {
            for (HeardBlows& each : ears)
                each.Listen(fight.Frame());
        };
        std::deque<std::pair<int32_t, NetCodeBase::InputData>> underWay; // by arrival
        for (int32_t now = 0; now < Length && !fight.IsOver(); ++now) {
            const PadInput move = opponent.Next(fight.Remote(), fight.Local());
            underWay.push_back({now + line.delay, {{move.stick, 0}, move.action, now + service.delayBufferSize + 1}});
            const bool wasCloseUp = CameraManager::NowAnimationCamera();
            const std::array before = {fighters[0]->position(), fighters[1]->position()};
            const std::array drawnBefore = {DrawnPlaces(*fighters[0]), DrawnPlaces(*fighters[1])};
            for (; !underWay.empty() && underWay.front().first <= now; underWay.pop_front())
                service.ReceiveInputData({&underWay.front().second, 1});
            const std::array corrected = {fighters[0]->position(), fighters[1]->position()};
            pad.Hold(player.Next(fight.Local(), fight.Remote()));
            fight.Tick();

            // A close-up begins with a cut, over which nobody sees a leap.
            const bool isCut = CameraManager::NowAnimationCamera() && !wasCloseUp;
            for (size_t i : {0, 1}) {
                const float way = engine::Length(fighters[i]->position() - corrected[i]);
                all.corrections[i] += engine::Length(corrected[i] - before[i]) > Jump;
                all.leaps[i] += !isCut && DrawnPlaces(*fighters[i]).WayFrom(drawnBefore[i]) > way + drawnJump;
            }
            seen[fight.Frame()] = EffectsOf(fight);
        }
        for (int32_t frame = 1; frame <= std::min(service.ConfirmFrame, fight.Frame()); ++frame) {
            const SyncSimulation::InputData mine = service.MyInputs().At(frame);
            const SyncSimulation::InputData other = service.OtherInputs().At(frame);
            inputs.push_back({{mine.joystickDir.x, mine.animationState}, {other.joystickDir.x, other.animationState}});
        }
        for (size_t i : {0, 1})
            std::ranges::copy_if(ears[i].blows, std::back_inserter(heard[i]),
                                 [&](const HeardBlow& blow) { return blow.frame <= std::ssize(inputs); });
    }

    ScriptedFight fight({.left = line.left, .right = line.right, .hasFullRage = true});
    std::array ears = {HeardBlows(fight.Local()), HeardBlows(fight.Remote())};
    fight.afterFrame = [&] {
        for (HeardBlows& each : ears)
            each.Listen(fight.Frame());
    };
    ShownEffectsOfFight real(1);
    for (const FrameInputs& input : inputs) {
        fight.Step(input);
        real.push_back(EffectsOf(fight));
    }
    for (size_t i : {0, 1})
        all.hearing[i] = CompareBlows(heard[i], ears[i].blows);
    all.wrongEffects = WrongForLong(seen, real, LongestLag);
    return all;
}

// With SHOW_LOG=1 this prints what was counted. Set LINE_SEED for other fights.
TEST(SlowLine, CorrectionsAreDrawnSoftlyAndShowNothingTwice)
{
    const char* given = std::getenv("LINE_SEED");
    const int32_t seed = given ? std::atoi(given) : 7;
    const Line lines[] = {
        {0},
        {3},
        {6},
        {9},
        {3, NetCodeType::TeamPlayer, Fighter::Slate, Fighter::Wren},
        {6, NetCodeType::TeamPlayer, Fighter::Slate, Fighter::Wren},
        {9, NetCodeType::TeamPlayer, Fighter::Slate, Fighter::Wren},

        // In this fight a rollback leads over the flash of a full charge.
        {6, NetCodeType::TeamPlayer, Fighter::Pike, Fighter::Bolt, 79190},

        // Here a blow lands that was guessed to be blocked.
        {9, NetCodeType::Player, Fighter::Ash, Fighter::Bolt, 101},

        // Here a stone is still in the air that was guessed to have landed.
        {9, NetCodeType::TeamPlayer, Fighter::Slate, Fighter::Wren, 116},

        // Here a blow strikes a body that is still on its way out of the other one.
        {3, NetCodeType::TeamPlayer, Fighter::Slate, Fighter::Wren, 207},

        // Here an ultimate goes on that was guessed to have ended, and so does its aura.
        {6, NetCodeType::Player, Fighter::Ash, Fighter::Bolt, 295},
    };
    for (const Line& line : lines) {
        const Impression all = Play(line, line.seed != 0 ? line.seed : seed);
        const std::string name = fmt::format("{} at {} ms", line.role == NetCodeType::Player ? "duel" : "team match",
                                             line.delay * 1000 / 60);
        Log::Info("{}: corrected {} + {}, leaps {} + {}", name, all.corrections[0], all.corrections[1], all.leaps[0],
                  all.leaps[1]);
        SCOPED_TRACE(name);
        EXPECT_EQ(all.corrections[1] > 0, line.GuessedFrames() > 0);
        EXPECT_THAT(all.leaps, testing::Each(0));
        EXPECT_THAT(all.wrongEffects, testing::IsEmpty());
        for (const Hearing& hearing : all.hearing) {
            EXPECT_EQ(hearing.missed, 0);
            EXPECT_EQ(hearing.doubled, 0);
        }
    }
}
} // namespace
