#pragma once
#include "platform/VQApisResult.h"

#include <optional>

struct PlayerWithdrawResponse;
struct PlayerWithdrawWEBData;

// Deletes the player's account on request. Until the grace period ends, every sign-in stops at a popup from which the
// player may cancel the deletion or start a new game.
class PlayerWithdraw {
public:
    // A record whose creation time is negative counts as none.
    static void SetPlayerWithdrawData(const std::optional<PlayerWithdrawWEBData>& record);

    // Returns false, and opens nothing, when no withdrawal is pending.
    static bool OpenWithdrawInfoPopup();

    // The two choices of that popup.
    static void CancelWithdraw();
    static void AskNewGame();

    static void OpenAccountDeletePopup();
    static void RequestPlayerWithdraw();

    // Registers the withdrawal with the server, or cancels it. After either the game restarts.
    static void Process(bool isRegister);
    static void RecvAccountDeleting(const PlayerWithdrawResponse& reply, bool isRegister);

    // This platform has no token to revoke, so the answer is "not supported", inside the call.
    static void RequestRevokeToken(const VQApisCallback& answered);

    static std::optional<std::string> AuthorizationCode() { return std::nullopt; }

    static std::optional<std::string> IdentityToken() { return std::nullopt; }

    static void ErrorPopup(const VQApisResult& result);

    // The session start has found the account deleted.
    static void OnErrorAccountWithdraw();

    // Has the publisher's gateway revoke the token of Sign in with Apple. Nothing calls this yet.
    static void ProcessTokenRevoke(VQApisCallback answered);

    // The addresses of the gateway, without a "/" at their end. They are empty unless the program sets them.
    static inline std::string developmentGatewayUrl;
    static inline std::string liveGatewayUrl;
};
