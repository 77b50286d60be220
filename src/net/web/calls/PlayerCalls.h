#pragma once
#include "data/messages/MessageFwd.h"
#include "net/web/WebCall.h"

#include <array>
#include <map>

struct PlayerWithdrawResponse;

namespace TAV::Vyr::Api::Protocol {
struct AccountDetailResponse;
struct AccountNickNameSetResponse;
struct AccountProfileResponse;
struct BuyActivePointResponse;
struct LobbyResponse;
struct TestGetCheatRequest;
} // namespace TAV::Vyr::Api::Protocol

// The calls about the player's own account: profile, lobby, nickname, icons and what the server stores for the client.
class PlayerCalls {
public:
    WebCall Send_PlayerProfile(Then<> then);

    // Brings the player's data up to date behind whatever he does, without the busy indicator.
    WebCall RefreshProfile();

    WebCall Send_PlayerLobby(Then<const api::LobbyResponse&> then);

    // Is silent. On success the account has the new name, and the money and the count of changes are up to date.
    WebCall Send_PlayerNickNameSet(std::string nickname, bool isFree,
                                   Then<const api::AccountNickNameSetResponse&> then);

    WebCall Send_PlayerDetail(int64_t targetUsn, Then<const api::AccountDetailResponse&> then);
    WebCall Send_PlayerAgeLevelUpdate(int32_t ageLevel, Then<> then);

    // Hands over the current version of each table pack, by its name in lower case.
    WebCall Send_PlayerCdnVersion(Then<std::map<std::string, int32_t>> then);

    // Shows nothing after any failure, and then doesn't run `then`.
    WebCall Send_PlayerStorageGet(PlayerStorageType type, Then<const GameData::StorageData&> then);

    // The same for a screen that can't open without the answer: the player is told about a failure, and can retry.
    WebCall SendPlayerStorageGetWithRetry(PlayerStorageType type, Then<const GameData::StorageData&> then);

    WebCall Send_PlayerStorageSet(PlayerStorageType type, std::string text, Then<> then = {});
    WebCall Send_PlayerStorageSet(PlayerStorageType type, int32_t value, Then<> then = {});

    WebCall Send_CommonLogUpdate(std::string commonLog);
    WebCall SendProfileIconInfo(Then<> then);
    WebCall SendProfileIconFrameInfo(Then<> then);
    WebCall SendProfileInfoUpdate(const profileInfo& look, Then<> then);

    // Hands over the action points that the player had just before the refill.
    WebCall SendActionPoint(int32_t buyType, int32_t itemIndex, int32_t itemQty, Then<int32_t> then);

    // Registers the account's deletion, or cancels it. Is silent.
    WebCall SendAccountDeleting(bool isRegister, std::string accessToken, std::string playerId,
                                Then<const PlayerWithdrawResponse&> then);

    WebCall SendTutorialComplete(int32_t step);

    static void Parse_PlayerProfile(const api::AccountProfileResponse& reply);

    // Nothing calls these yet.

    WebCall Send_PlayerProfileMessageUpdate(std::string message, Then<> then);
    WebCall Send_RepresentativeTeamDeckSet(std::array<int32_t, 3> fighters, Then<> then);

    // Tells the player until when a mode is blocked for the account.
    WebCall Send_BlockInfo(int32_t modeType, int32_t subIndex);

    // A cheat's reply is a profile, which the caller applies with the cheat parser that suits it.
    WebCall Send_TestGetCheat(int32_t cheatType, int32_t index, int32_t value, int32_t subValue,
                              Then<const api::AccountProfileResponse&> then);

    WebCall Send_Cheat(const api::TestGetCheatRequest& request, Then<const api::AccountProfileResponse&> then);
    static void Parse_PlayerBuyActivePoint(const api::BuyActivePointResponse& reply);
    static void Parse_CheatCurrencyRefresh(const api::AccountProfileResponse& reply);
    static void Parse_CheatAccountRefresh(const api::AccountProfileResponse& reply);
    static void Parse_PlayerProfile_Cheat(const api::AccountProfileResponse& reply);
};
