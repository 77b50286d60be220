#pragma once
#include "app/scenes/SceneParam.h"
#include "core/ids/account.h"
#include "core/ids/netcode.h"
#include "data/model/goods/Goods.h"
#include "data/model/match/DuelEnding.h"
#include "data/model/match/DuelPhase.h"
#include "data/model/match/MatchUserData.h"
#include "data/model/match/RoundResult.h"
#include "data/model/match/TCPLatencyModel.h"
#include "engine/base/Object.h"

#include <array>
#include <optional>

class Character;
class JewelIngameData;

// All that one duel needs, from entering the room to the end of the duel scene, whose argument it is.
class Multi_DuelModeModel : public SceneParam {
public:
    // The turn of the fighter in each team slot, which a FighterOrder reads. Only the first m_maxSquence entries are
    // used.
    using Sequence = std::array<int32_t, 5>;
    using Card = CharacterData::Character;
    using BattleEndMessage = TAV::C2S::Protocol::Response_SA_Battle_End;

    // An opponent in brief.
    struct OpponentSummary {
        std::string AccountID;
        std::string Nickname;
        int32_t Level = 0;
        int32_t Power = 0;

        // An empty slot has 0.
        std::array<int32_t, 3> CharacterIndexes{};
    };

    static constexpr int32_t m_maxSquence = 3;

    explicit Multi_DuelModeModel(::ModeType modeType);
    ~Multi_DuelModeModel() override;

    // Clears the results, the rewards and the player's own fighter order.
    void Init(::ModeType modeType);

    // --- Where the duel stands ---

    DuelPhase Phase() const { return m_phase; }

    // Leads the duel to its next phase. Returns false, and changes nothing, when the event has no meaning in the
    // present phase, as after a message that comes late or twice.
    bool Advance(DuelEvent event);

    // The client has ended the battle, or shows its result.
    bool m_gameEnd() const;

    // The battle is decided, by the server or by the client.
    bool IsGameEnd() const;

    // The client has ended the battle as lost.
    bool m_gameEndByDisconnected() const;

    // The end of a round is shown.
    bool RoundEnd() const;

    // Without the game server the duel can't go on.
    bool NeedsGameServer() const;

    // --- Who fights ---

    bool m_isMyPosLeft() const;

    // Puts clones of the two participants on their sides, so set MyTeamType first.
    void SetMatchUseData(const MatchUserData& myData, const MatchUserData& otherData);

    // Stores the members of both teams, ordered by team slot.
    void SetMatchUseData(MatchUserList leftTeamMatchInfoList, MatchUserList rightTeamMatchInfoList);

    const MatchUserPtr& GetMatchData(bool isMine) const;
    const MatchUserList& GetMatchDataList(bool isMine) const;

    // Returns the participant or team member with exactly this account id, or null.
    MatchUserPtr GetMatchUserData(std::string_view accountID) const;

    void SetOtherData(std::string accountID, std::string nickname);

    // Fills OtherMatchInfo. The fighters are those of the opponent's deck of the type that the player has selected.
    void SetOtherMatchInfo(const GameData::OtherUser& opponent);

    bool IsCharacterSelectComplete() const;

    // Completes the player's fighter order: each open slot, in turn, comes after all that have an order.
    void FillSequenceList();

    // These hand the server's lists to the participants. Entries of unknown accounts are skipped.
    void ApplyAccountData();
    void ApplyAccountTitleData();
    void ApplyAccountProfileData();
    void ApplyClientOptionData();

    // Sets a participant's title from a replay. The letter case of the account id doesn't matter here.
    void ReplaceAccountTitleOnReplay(std::string_view accountID, int32_t title, int32_t bg, int32_t color);

    // Both return null when the server sent nothing for the fighter or its owner.
    const TAV::C2S::Protocol::MatchSkillChar* GetMatchSkillData(const Card& card) const;
    const TAV::C2S::Protocol::MatchJewelryData* GetMatchJewelryList(const Card& card) const;

    // Writes the reported mastery into a card and returns its highest tier. Returns nothing without a report.
    std::optional<AccountTierGrade> ApplyMasteryLevels(Card& card) const;

    // Returns the account jewels of a card's owner, or null without a report.
    std::shared_ptr<JewelIngameData> MakeJewelData(const Card& card) const;

    // These give a fighter the mastery and the account jewels that the server reported for it, if any.
    void ApplyMasteryData(Character& fighter) const;
    void ApplyJewelData(Character& fighter) const;

    // Replaces an earlier result of the same round.
    void SetRoundResultData(RoundResult result);

    const std::vector<RoundResult>& RoundResultList() const { return m_roundResultList; }

    void IncreaseRoundCount() { ++RoundCount; }

    // Also takes the verdict on the match.
    void SetBattleEndData(const BattleEndMessage& message);

    // Null until the message arrives. It never does after a forced loss or in a replay.
    const BattleEndMessage* BattleEndResponse() const { return m_battleEndResponse.get(); }

    void AddReward(GameData::Goods goods) { m_rewardList.push_back(std::move(goods)); }

    const std::vector<GameData::Goods>& GetRewardList() const { return m_rewardList; }

    // Sets IsTierUpgrade and TierIndex. Reaching another grade is reported as a marketing event.
    void CheckTierUpgrade(int32_t oldIndex, int32_t newIndex);

    void UserDisconnect(std::string accountID);

    // Broadcasts UIUpdate_UserDisconnnect: first with an empty id, then with each player who has dropped out.
    void UpdateDisconnectUserState() const;

    void AddMultiplayUserInfo(std::string accountID) { m_tcpLatencyModel.AddMultiplayUserInfo(std::move(accountID)); }

    void ClearMultiplayUserInfo() { m_tcpLatencyModel.ClearMultiplayUserInfo(); }

    void SetLatency(std::string_view accountID, int32_t latency, int64_t badLatencyDurationTime)
    {
        m_tcpLatencyModel.SetLatency(accountID, latency, badLatencyDurationTime);
    }

    // Returns the seconds for which the loading screen stays up at least. Only online matches have a minimum.
    float GetRequireForceLoadingTime() const;

    SyncSimulation_NetCodeType netCodeType = SyncSimulation_NetCodeType::Player;
    MatchRoomState RoomState = MatchRoomState::Lobby;
    ::ModeType ModeType{};
    bool IsInRoom = false;
    TAV::C2S::Protocol::eTEAM_TYPE MyTeamType{};
    TAV::C2S::Protocol::eTEAM_SLOT_TYPE MyTeamSlotType{};
    int32_t StageIndex = 0;

    // The main opponent. Nothing reads these three members yet.
    std::string OtherAccountID;
    std::string OtherNickname;

    // The leader of the other side in a team match.
    OpponentSummary OtherMatchInfo;

    // A single match has one participant on each side, and a team match a list of members.
    MatchUserPtr LeftMatchData;
    MatchUserPtr RightMatchData;
    MatchUserList LeftMatchDataList;
    MatchUserList RightMatchDataList;

    Sequence m_myCharacterSequence{};
    Sequence m_otherCharacterSequence{};

    // Entries of these two orders, not card indexes. Who is fighting now, the teams know.
    int32_t currentMyCharacterIndex = 0;
    int32_t currentOtherCharacterIndex = 0;

    // What the server sends about every participant once the fighter orders are complete.
    std::vector<TAV::C2S::Protocol::MatchSkillData> MatchSkillList;
    std::vector<TAV::C2S::Protocol::MatchJewelryData> MatchJewelryList;
    std::vector<TAV::C2S::Protocol::MatchTitleData> MatchTitleList;
    std::vector<TAV::C2S::Protocol::AccountProfile> AccountProfileList;
    std::vector<TAV::C2S::Protocol::ClientOption> ClientOptionList;

    // The server's choice of the side that the simulation steps first: true for the left one.
    bool UpdateOrder = false;

    // A replay's file, the table revision that its fighters are built with, and the result of the player whose history
    // it comes from.
    std::vector<uint8_t> m_playedData;
    int32_t m_replayRevisionIndex = 0;
    eGameResult ReplayResult = eGameResult::None;

    // How the rounds and the match have ended. The three members below repeat it for the displays.
    DuelEnding Ending;

    // The winner of the last round, and in the end that of the match. Is null when nobody has won.
    Ref<Character> WinCharacter;

    // The player's result in the last round.
    eGameResult Result = eGameResult::None;

    // What the player reads about the whole match: Win or Lose, or None while it isn't decided. A match without a
    // winner reads Lose for both, and a replay reads as for the player whose history it comes from.
    eGameResult FinalResult = eGameResult::None;

    // The number of rounds, with the one that is being made ready. Ending.RoundCount() has only those that have begun.
    int32_t RoundCount = 0;

    // The server has announced an extra round.
    bool IsExtraRound = false;

    // Nothing sets this yet.
    bool m_gameEndByAbuse = false;

    std::vector<std::string> UserDisconnectList;

    // TierIndex is the new tier, and is set only by an upgrade.
    bool IsTierUpgrade = false;
    int32_t TierIndex = 0;

private:
    DuelPhase m_phase = DuelPhase::Loading;
    std::vector<RoundResult> m_roundResultList;
    TCPLatencyModel m_tcpLatencyModel;
    std::vector<GameData::Goods> m_rewardList;
    std::unique_ptr<const BattleEndMessage> m_battleEndResponse;
};
