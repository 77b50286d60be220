#pragma once
#include "net/realtime/servers/HandlerContainers.h"

namespace TCPCommand::Missing {
class NetCommandMissingRequest;
class NetCommandMissingResponse;
} // namespace TCPCommand::Missing

namespace TCPPackage::UserState {
// Follows the player through a championship match, which no mode holds yet, by the messages of both servers. After a
// reconnection it asks the other player for the step that it may have missed, and it answers the same question.
class UserStatemachine : public Net::IBasePacketHandler {
public:
    // In the order in which a match goes through them.
    enum class Step {
        InitState,
        Init,
        EnterRoom,
        BanPickState,
        CharacterLoading,
        CharacterSequenceSelect,
        GameLoading,
        InGame
    };

    using Send =
        std::function<void(SERVER_GROUP, int32_t roomId, const std::string& bytes, std::span<const std::string> to)>;

    explicit UserStatemachine(Send send) : m_send(std::move(send)) {}

    void HandlePacket(const c2s::Response& response) override;

    // Runs the time-out of a question. Call it in each fixed step.
    void Update();

    // Goes back to the start, and forgets the match.
    void InitState();

    Step Current() const { return m_current; }

    // The user state that the servers know the player by.
    ReconnectState State() const;
    bool IsNeedToLobbyConnected() const;

private:
    using MissingRequest = TCPCommand::Missing::NetCommandMissingRequest;
    using MissingResponse = TCPCommand::Missing::NetCommandMissingResponse;

    static constexpr float TimeOutSeconds = 10;

    void CheckSession(const c2s::Response& response);
    void Advance(const c2s::Response& response);
    void EnterChampionship(const c2s::Response& response);
    void ChangeState(Step step);

    void ChangeNextState(Step step) { ChangeState(static_cast<Step>(static_cast<int32_t>(step) + 1)); }

    void Fail(TelegramMessage_Scene reason);
    void ReconnectSessionLogined();
    void HandleMissingPacketRequest(const MissingRequest& question);
    void HandleMissingPacketResponse(const MissingResponse& answer);

    const Send m_send;
    Step m_current = Step::InitState;
    std::optional<Step> m_prev;

    // The other players of the match, and its room.
    std::vector<std::string> m_playerAccountIDs;
    std::optional<int32_t> m_roomID;

    bool m_hasOwnLoaded = false;
    bool m_hasOtherLoaded = false;

    // The seconds that are left for an answer. Is empty when none is awaited.
    std::optional<float> m_answerTimeLeft;
};
} // namespace TCPPackage::UserState
