// This test has a program of its own, because it forks its clients before anything has started.
#include "battle/netcode/commands/ByteStream.h"
#include "battle/netcode/replay/NetCodeModel.h"
#include "core/ids/tables.h"
#include "data/model/match/Multi_DuelModeModel.h"
#include "net/realtime/responses.pb.h"
#include "servers/game/ReplayWriter.h"
#include "tests/rollback/ForkedProcess.h"
#include "tests/rollback/RelayedClient.h"

#include <map>

#include <gmock/gmock.h>

namespace {
// Set ROLLBACK_SEED to try other duels. A seed always repeats its run.
int32_t RollbackSeed()
{
    const char* given = std::getenv("ROLLBACK_SEED");
    // A value that doesn't begin with a number counts as seed 0.
    return given ? std::atoi(given) : 1;
}

// A letter stands before each message, so that none is empty.
template <class Message>
Message Decoded(std::string_view bytes)
{
    Message message;
    // The test for emptiness comes first, because substr(1) throws on an empty text. It skips the
    // letter that Encoded puts in front.
    if (bytes.empty() || !ReadProtobuf(&message, *TypeOf<Message>(), bytes.substr(1)))
        throw std::runtime_error("the other process has ended");
    return message;
}

template <class Message>
std::string Encoded(const Message& message)
{
    return "m" + WriteProtobuf(&message, *TypeOf<Message>());
}

ForkedProcess::Serve ServeClient(bool isLeft)
{
    // std::function needs something it can copy, hence the shared pointer. The same client answers
    // every order, so its fight lives on from step to step.
    return [client = std::make_shared<RelayedClient>(isLeft)](std::string_view order) {
        return Encoded(client->Follow(Decoded<ClientOrder>(order)));
    };
}

// The way from the server to one client. Delays are counted in steps. They change every few seconds, between none and
// more than input delay and prediction can hide together, and the jitter lets messages overtake each other.
class Line {
public:
    explicit Line(Random& dice) : m_dice(dice) {}

    void Send(const std::string& block, int32_t now)
    {
        // Both numbers start at 0, so the first block already draws a delay and a jitter.
        if (now >= m_nextChange) {
            m_delay = m_dice.Range(0, 24);
            m_jitter = m_dice.Range(1, 10);
            m_nextChange = now + m_dice.Range(30, 200);
        }
        // The client expects a complete server response, so the bare block is wrapped as the
        // server would send it.
        c2s::Response message;
        message.set_type(c2s::INPUT_KEY_SYNC);
        message.mutable_sn_input_key_sync()->mutable_byte_arr_message()->set_byte_arr_message(block);
        // With a delay of 10 and a jitter of 4, a block sent in step 100 that draws 3 arrives in
        // step 113. The next one, sent in step 101, may draw 0 and overtake it in step 111.
        m_underWay.emplace(now + m_delay + m_dice.Range(0, m_jitter), message.SerializeAsString());
    }

    std::vector<std::string> Arrivals(int32_t now)
    {
        std::vector<std::string> messages;
        // The map is sorted by step, and messages due in the same step stay in the order in which
        // they were sent. Extracting the node lets the text be moved out instead of copied.
        while (!m_underWay.empty() && m_underWay.begin()->first <= now)
            messages.push_back(std::move(m_underWay.extract(m_underWay.begin()).mapped()));
        return messages;
    }

private:
    // Shared with the relay and the other line. One sequence serves them all, so a changed order
    // of draws changes the whole run of a seed.
    Random& m_dice;
    int32_t m_delay = 0;
    int32_t m_jitter = 0;
    int32_t m_nextChange = 0;

    // The messages by the step in which they arrive.
    std::multimap<int32_t, std::string> m_underWay;
};

// All that the left and the right client have reported in a round.
struct RelayedRound {
    RoundPlan plan;
    std::array<ClientReport, 2> sides;

    // The client that ends first goes on receiving orders until the other one has reported its end
    // too.
    bool IsOver() const { return sides[0].end && sides[1].end; }
};

void Merge(ClientReport& all, const ClientReport& step)
{
    const auto append = [](auto& list, const auto& more) { list.insert(list.end(), more.begin(), more.end()); };
    // The order of the blocks must be kept, because SentInput finds a frame's input by its
    // position in the list.
    append(all.blocks, step.blocks);
    append(all.checkpoints, step.checkpoints);
    append(all.problems, step.problems);
    all.framesSimulatedAgain += step.framesSimulatedAgain;
    // The end comes in a single step's report, and later reports without one must not erase it.
    if (step.end) {
        all.end = step.end;
        all.loser = step.loser;
    }
}

// Stands in for the game server.
class Relay {
public:
    explicit Relay(int32_t seed)
    {
        m_dice.Seed(seed);
        replay.updateOrder = true;
    }

    RelayedRound PlayRound()
    {
        constexpr int32_t mostSteps = 30'000;
        // Values in braces are evaluated from left to right, so a seed deals the same fighters and
        // the same round everywhere. Function arguments would not promise that.
        RelayedRound round{{Fighter(m_dice.Range(1, 7)), Fighter(m_dice.Range(1, 7)), m_dice.Range(0, 1'000'000)}};
        std::array<Line, 2> lines = {Line(m_dice), Line(m_dice)};
        replay.StartRound();
        for (int32_t now = 0; !round.IsOver(); ++now) {
            // Keeps clients that never agree on an end from running the test for ever.
            if (now == mostSteps)
                throw std::runtime_error("the round does not end");
            // Both orders go out before either report is awaited, so the two processes work at the
            // same time.
            for (size_t side : {0, 1}) {
                const auto plan = now == 0 ? std::optional(round.plan) : std::nullopt;
                // The arrivals are taken before this step's blocks are sent on, so even a block
                // without delay arrives one step later at the earliest. Now and then the dice also
                // make the client miss the step.
                m_clients[side].Send(Encoded(ClientOrder{plan, lines[side].Arrivals(now), m_dice.Range(0, 40) == 0}));
            }
            for (size_t side : {0, 1}) {
                const auto report = Decoded<ClientReport>(m_clients[side].Receive());
                for (const std::string& block : report.blocks) {
                    // The replay gets the block at once and in order, while the opponent gets it
                    // through the delayed line.
                    replay.AddInput(block);
                    lines[1 - side].Send(block, now);
                }
                Merge(round.sides[side], report);
            }
        }
        // The left client's word is enough here, since ExpectSameWithoutPrediction compares the
        // end frames of both sides.
        replay.EndRound(round.sides[0].end->frame);
        return round;
    }

    // If the left client ended with a fault, the right one is not asked here, and its destructor
    // ends it.
    bool EndClients() { return m_clients[0].Finish() && m_clients[1].Finish(); }

    servers::ReplayWriter replay;

private:
    Random m_dice;
    // Forked while the members are built, before the constructor's body runs. The second child
    // inherits the parent's socket to the first, so closing that socket would not be enough to end
    // the first child; the shutdown in Finish is.
    std::array<ForkedProcess, 2> m_clients = {ForkedProcess([] { return ServeClient(true); }),
                                              ForkedProcess([] { return ServeClient(false); })};
};

PadInput SentInput(const ClientReport& side, int32_t frame)
{
    // An input takes effect only after the delay. With a delay buffer of 3, block 0 belongs to
    // frame 4, and frames 1 to 3 have a neutral input.
    const int32_t position = frame - ScriptedFight::Service().delayBufferSize - 1;
    if (position < 0)
        return {};
    const SyncSimulation::InputData input = ByteReader(side.blocks.at(position)).ReadInputData();
    return {input.joystickDir.x, input.animationState};
}

void ExpectSameWithoutPrediction(const RelayedRound& round)
{
    // A multimap, because both clients may report the same frame, and both hashes have to be
    // compared. Sorted by frame, they can be checked in a single run forward.
    std::multimap<int32_t, int64_t> hashes;
    for (const ClientReport& side : round.sides) {
        hashes.emplace(side.end->frame, side.end->hash);
        for (const Checkpoint& checkpoint : side.checkpoints)
            hashes.emplace(checkpoint.frame, checkpoint.hash);
    }

    ScriptedFight fight(round.plan.SetUp());
    for (const auto& [frame, hash] : hashes) {
        // Asks for the inputs of the frame about to be played. Both sides' inputs are already
        // known, so nothing has to be predicted. A second hash for the same frame skips the loop.
        while (fight.Frame() < frame && !fight.IsOver())
            fight.Step({SentInput(round.sides[0], fight.Frame() + 1), SentInput(round.sides[1], fight.Frame() + 1)});
        // Also fails if this fight was over before the frame that a client reported.
        ASSERT_EQ(fight.Frame(), frame);
        ASSERT_EQ(SignedHash(fight), hash) << "in frame " << frame;
    }
    ASSERT_TRUE(fight.IsOver());
    for (const ClientReport& side : round.sides) {
        EXPECT_EQ(side.end->frame, fight.outcome->endFrame);
        EXPECT_EQ(side.loser, fight.outcome->loser);
        EXPECT_THAT(side.problems, testing::IsEmpty());
    }
}

void ExpectSameFromReplay(const RelayedRound& round, int32_t roundIndex, const std::string& file)
{
    FightSetUp setUp = round.plan.SetUp();
    setUp.role = SyncSimulation::NetCodeType::Replayer;
    // Loads the recorded file into the service once the fight is bound. The update order comes
    // from the file, and the index picks the round to play.
    setUp.afterBinding = [&](NetCodeBase& service) {
        Multi_DuelModeModel duel(ModeType::Multi_SingleMatch);
        EXPECT_TRUE(service.model->SetPlayedData(std::vector<uint8_t>(file.begin(), file.end()), duel));
        service.UpdateOrder = duel.UpdateOrder;
        service.currentRound = roundIndex;
    };
    ScriptedFight fight(setUp);
    const Checkpoint& end = *round.sides[0].end;
    int64_t hash = 0;
    // The hash has to be taken right after the end frame, because the ticks go on past it. It
    // stays 0 if that frame is never reached.
    fight.afterFrame = [&] {
        if (fight.Frame() == end.frame)
            hash = SignedHash(fight);
    };
    // The five extra ticks show that the replay stops at the end frame and moves on to the next
    // round.
    fight.TickTimes(end.frame + 5);
    EXPECT_EQ(hash, end.hash);
    EXPECT_EQ(fight.Frame(), end.frame);
    EXPECT_EQ(fight.Service().currentRound, roundIndex + 1);
    EXPECT_THAT(fight.errors, testing::IsEmpty());
}

TEST(RelayedDuel, BothClientsAndTheReplayAgreeWithARunWithoutPrediction)
{
    constexpr int32_t leastFrames = 10'000;
    // Comes before the relay, whose clients are forked with a copy of whatever is set up by then.
    TestContent();
    Relay relay(RollbackSeed());
    std::vector<RelayedRound> rounds;
    int32_t frames = 0;
    int32_t framesSimulatedAgain = 0;
    while (frames < leastFrames) {
        const RelayedRound& round = rounds.emplace_back(relay.PlayRound());
        frames += round.sides[0].end->frame;
        // Counts the smaller number of the two, so that the total holds for each client.
        framesSimulatedAgain += std::min(round.sides[0].framesSimulatedAgain, round.sides[1].framesSimulatedAgain);
    }
    EXPECT_TRUE(relay.EndClients());
    // Unless a good part of the frames was simulated again, the rollback was hardly put to the
    // test, and equal hashes would say little about it.
    EXPECT_GT(framesSimulatedAgain, frames / 10);
    Log::Info("{} rounds, {} frames, of which each client simulated at least {} again", rounds.size(), frames,
              framesSimulatedAgain);

    // One file holds the rounds in the order in which they were played, so the index in the list
    // also selects the round in the replay.
    const std::string file = relay.replay.ToBytes();
    for (int32_t index = 0; index < std::ssize(rounds); ++index) {
        const RelayedRound& round = rounds[index];
        SCOPED_TRACE(fmt::format("round {}, {} against {}, ROLLBACK_SEED={}", index, NameOf(round.plan.left),
                                 NameOf(round.plan.right), RollbackSeed()));
        ExpectSameWithoutPrediction(round);
        ExpectSameFromReplay(round, index, file);
    }
}
} // namespace
