#pragma once
#include "battle/combat/managers/InGameManager.h"
#include "battle/netcode/commands/NetCommandInputSync.h"
#include "battle/netcode/loop/NetCodeBase.h"
#include "battle/netcode/loop/NetCodeManager.h"
#include "data/model/fighters/CharacterCard.h"
#include "tests/battle/support/RandomPlayer.h"
#include "tests/support/WirePlayer.h"

#include <gtest/gtest.h>

// An opponent of a journey's client, or a partner in a team match. It speaks to the real servers, and goes along with
// whatever they ask. As it runs no fight of its own, it looks at the client's, and reports each round as the client
// has.
class ScriptedRival : public WirePlayer {
public:
    explicit ScriptedRival(servers::Backend& backend, const std::string& playerId = "rival")
        : WirePlayer(backend, playerId), m_backend(backend)
    {}

    // Call it in every frame.
    void Update()
    {
        for (const c2s::Response& message : lobby.Drain())
            OnLobbyMessage(message);
        if (!game || isStalling)
            return;
        for (const c2s::Response& message : game->Drain())
            OnGameMessage(message);
        if (m_isInRound)
            Fight();
    }

    bool IsInRound() const { return m_isInRound; }

    // Without this the rival stands still.
    bool attacks = false;

    // The rival keeps its connection to the match's room, and sends nothing there.
    bool isStalling = false;

    // Without this the rival never ends its loading, and is never ready for a further round.
    bool getsReady = true;

    std::vector<int32_t> fighters = {4, 1, 5};

private:
    void OnLobbyMessage(const c2s::Response& message)
    {
        if (message.type() == c2s::MATCH_READY_NOTIFY)
            SendAnswer(true);
        if (message.type() == c2s::MATCH_COMPLETE_NOTIFY)
            EnterRoom(message.match_complete_notify());
    }

    void OnGameMessage(const c2s::Response& message)
    {
        switch (message.type()) {
        case c2s::MATCH_ROOM_ENTER_NOTIFY: return PickAndConfirm(fighters);
        case c2s::MATCH_SELECT_COMPLETE_NOTIFY: return SendOrder({2, 3, 1});
        case c2s::MATCH_SEQUENCE_COMPLETE_NOTIFY: return GetReady(c2s::LOADING_COMPLETE);
        case c2s::BATTLE_START: return game->Send(c2s::ROUND_READY);
        case c2s::ROUND_START:
            m_isInRound = true;
            m_sentFrame = 0;
            m_earlierReports = m_backend.Seen("game ROUND_END").size();
            return;
        case c2s::ACCEPT_NEXT_ROUND:
            m_isInRound = false;
            return GetReady(message.match_accept_next_round_notify().is_round_end() ? c2s::BATTLE_END
                                                                                    : c2s::ROUND_READY);
        default: return;
        }
    }

    void GetReady(c2s::MessageType request)
    {
        if (getsReady)
            game->Send(request);
    }

    void Fight()
    {
        constexpr int32_t FramesAhead = 4;
        const NetCodeBase* service = NetCodeManager::GetService();
        if (!service || !service->m_enableSync)
            return;
        if (service->m_sendRoundEnd)
            return RepeatReport();

        const Character* own = service->m_otherActiveCharacter;
        const Character* opponent = service->m_myActiveCharacter;
        if (isLeft == service->IsMyPosLeft)
            std::swap(own, opponent);
        if (own->CharacterData()->OwnerAccountID != accountId)
            return;
        m_sentFrame = std::max(m_sentFrame, service->delayBufferSize);
        while (m_sentFrame < service->m_currentFrame + FramesAhead) {
            const PadInput pad = attacks ? m_moves.Next(*own, *opponent) : PadInput();
            NetCommandInputSync& command = *NetCommandInputSync::instance();
            command.Set(isLeft, {{pad.stick, 0}, pad.action, ++m_sentFrame}, 0, 0);
            SendInput(command.ToBytes());
        }
    }

    void RepeatReport()
    {
        const auto reports = m_backend.Seen("game ROUND_END");
        if (reports.size() == m_earlierReports)
            return;
        c2s::Request report;
        EXPECT_TRUE(report.ParseFromString(reports.back().body));
        game->Send(c2s::ROUND_END, report);
        m_isInRound = false;
    }

    servers::Backend& m_backend;
    RandomPlayer m_moves{1};
    bool m_isInRound = false;
    int32_t m_sentFrame = 0;
    size_t m_earlierReports = 0;
};
