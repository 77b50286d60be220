#pragma once
// One client of a relayed duel, and the messages by which the relay drives it from another process.
#include "battle/netcode/commands/NetCommandInputSync.h"
#include "net/realtime/handlers/DuelPacketHandler.h"
#include "tests/battle/support/HeldPad.h"
#include "tests/battle/support/RandomPlayer.h"
#include "tests/support/LoggedProblems.h"

struct RoundPlan {
    Fighter left{};
    Fighter right{};
    int32_t seed = 0;

    FightSetUp SetUp(bool isLocalLeft = true) const { return {left, right, isLocalLeft, seed % 2 == 0}; }

    FIELDS(RoundPlan, (1, left), (2, right), (3, seed))
};

// The fields of a message are signed.
inline int64_t SignedHash(const ScriptedFight& fight)
{
    return static_cast<int64_t>(fight.Hash());
}

// What the relay asks of a client in one step.
struct ClientOrder {
    // A plan starts a round.
    std::optional<RoundPlan> plan;

    // The server's messages that arrive before the step.
    std::vector<std::string> messages;

    // A slow device misses a step now and then.
    bool isStepMissed = false;

    FIELDS(ClientOrder, (1, plan), (2, messages), (3, isStepMissed))
};

// The state in a frame that no input can change any more.
struct Checkpoint {
    int32_t frame = 0;
    int64_t hash = 0;
    FIELDS(Checkpoint, (1, frame), (2, hash))
};

struct ClientReport {
    // The payloads of the INPUT_KEY_SYNC messages that the client sent.
    std::vector<std::string> blocks;

    std::vector<Checkpoint> checkpoints;
    std::vector<std::string> problems;
    int32_t framesSimulatedAgain = 0;

    // These come in the step in which the client reports the round's end.
    std::optional<Checkpoint> end;
    std::string loser;

    FIELDS(ClientReport, (1, blocks), (2, checkpoints), (3, problems), (4, framesSimulatedAgain), (5, end), (6, loser))
};

// Plays one side with random inputs, which go through the fighter's controls as a player's do.
class RelayedClient {
public:
    explicit RelayedClient(bool isLeft) : m_isLeft(isLeft) {}

    ClientReport Follow(const ClientOrder& order)
    {
        if (order.plan)
            StartRound(*order.plan);
        for (const std::string& message : order.messages)
            Receive(message);
        if (!order.isStepMissed)
            Step();
        m_report.problems = m_problems->Take();
        return std::exchange(m_report, {});
    }

private:
    void StartRound(const RoundPlan& plan)
    {
        m_handler.reset();
        m_fight.reset();
        m_fight.emplace(plan.SetUp(m_isLeft));
        m_fight->afterFrame = [this] { m_report.framesSimulatedAgain += m_fight->Service().IsSimulation; };
        m_fight->whenOver = [this] {
            m_report.end = {m_fight->outcome->endFrame, SignedHash(*m_fight)};
            m_report.loser = m_fight->outcome->loser;
        };
        m_handler.emplace();
        m_problems.emplace();
        m_player.emplace(m_isLeft ? plan.seed : ~plan.seed);
        m_lastCheckpoint = 0;
        m_pad.emplace(m_fight->Local());
    }

    void Receive(const std::string& message)
    {
        c2s::Response response;
        if (response.ParseFromString(message))
            m_handler->HandlePacket(response);
    }

    void Step()
    {
        m_pad->Hold(m_player->Next(m_fight->Local(), m_fight->Remote()));
        m_fight->Tick();

        NetCommandInputSync* command = NetCommandInputSync::instance();
        for (const SyncSimulation::InputData& input : std::exchange(m_fight->sentInputs, {})) {
            command->Set(m_isLeft, input, 0, 0);
            m_report.blocks.push_back(command->ToBytes());
        }

        constexpr int32_t checkpointInterval = 60;
        const int32_t frame = m_fight->Frame();
        const bool isCertain = frame <= m_fight->Service().ConfirmFrame;
        if (isCertain && !m_fight->IsOver() && frame >= m_lastCheckpoint + checkpointInterval) {
            m_report.checkpoints.push_back({frame, SignedHash(*m_fight)});
            m_lastCheckpoint = frame;
        }
    }

    const bool m_isLeft;
    std::optional<ScriptedFight> m_fight;
    std::optional<DuelPacketHandler> m_handler;
    std::optional<LoggedProblems> m_problems;
    std::optional<RandomPlayer> m_player;
    std::optional<HeldPad> m_pad;
    int32_t m_lastCheckpoint = 0;
    ClientReport m_report;
};
