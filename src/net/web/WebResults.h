#pragma once
#include "core/ids.h"

#include <functional>
#include <string>
#include <string_view>

class WebPacket;

// Tells the player why the web API refused a call, and does what its result code demands.
class WebResults {
public:
    using OkAction = std::function<void()>;

    static bool CheckResultCode(int32_t code) { return code == 0; }

    // Returns true for the code 0. Any other code is handled, with what the sender set through its WebCall.
    static bool CheckResult(const WebPacket& packet);

    // Returns true for the code 0. A common code gets its own handling, and any other a popup whose OK runs `ok`.
    static bool HandleResponse(int32_t code, const std::string& message, OkAction ok = {});

    // Hides the loading screen. Returns false, and does no more, when the code is not a common one.
    static bool HandleCommonServerError(int32_t code);

    // Without a message the popup has the client's own text for the code. If there is none, the popup names the code,
    // and its OK restarts the game unless `ok` is given.
    static void ShowWebResultErrorPopup(int32_t code, std::string message, OkAction ok);

    // The same without the client's own texts, under another title.
    static void ShowWebResultErrorPopup(int32_t code, std::string message, OkAction ok, std::string title);

    // Both buttons restart the game.
    static void ShowRestartErrorPopup(std::string_view tag);

    static void ShowCommonErrorPopup(std::string_view tag);

    // Tells the player that the account has logged in elsewhere. No web request leaves afterwards.
    static void ProcessLoginDuplication();

    // Nothing calls these yet.

    static bool CheckResultWithoutUI(const WebPacket& packet);

    // OK leads back to the scene.
    static void SceneShortcutErrorPopup(SceneType scene, std::string text);

    // Splits "https://host/player/lobby" into "https://host" and "/player/lobby". An address with fewer than two
    // slashes has no name.
    static std::pair<std::string, std::string> DecomposeApiName(std::string_view url);
};
