#pragma once
#include "core/ids.h"
#include "core/ids/net.h"
#include "engine/scene/SceneObject.h"

#include <functional>
#include <string_view>

class UIPopup_NetworkError_canvas;

// Tells the player of a failed connection or download, in the one network error popup. Before the UI manager exists,
// the popup stands alone under the scene's canvas.
struct Controller_NetworkError {
    using Action = std::function<void()>;
    using Opened = std::function<void(UIPopup_NetworkError_canvas*)>;
    using NetworkErrorState = ids::Controller_NetworkError_NetworkErrorState;
    using ServerType = ids::Controller_NetworkError_ErrorReason_ServerType;
    using DetailReason = ids::Controller_NetworkError_ErrorReason_DetailReason;

    // What went wrong, where and when. Only `Detail` changes what the popup shows.
    struct ErrorReason {
        using ServerType = Controller_NetworkError::ServerType;
        using DetailReason = Controller_NetworkError::DetailReason;

        ErrorReason(ServerType server, DetailReason detail, std::string_view message = {});

        ServerType Server;
        DetailReason Detail;
        std::string Message;
        std::string ServerTime;
    };

    static constexpr std::string_view NoMessage = " ";

    // While the popup is loading or open, a further error only replaces the actions of its buttons. A popup without
    // buttons takes the new text and buttons too.
    static void ShowNetworkErrorMessage(NetworkErrorState state, const ErrorReason& reason, Action ok = {},
                                        Action cancel = {}, Opened opened = {});

    static void OnErrorMultiPlayWaiting(std::string_view name);
    static void OnErrorMultiPlayResponseFail(DetailReason detail, std::string_view name, Action ok, Action cancel);
    static void OnErrorDeviceNetworkError_WEB(std::string_view name, Action ok, Action cancel);
    static void OnErrorDeviceNetworkError_Socket(std::string_view name, Action ok);
    static void OnErrorWEBResponseFail(ServerType server, DetailReason detail, std::string_view name, Action ok,
                                       Action cancel);
    static void OnErrorAssetbundleInitializeFail(std::string_view error, Action ok);
    static void OnErrorAssetbundleInitializeFail_Manifest(std::string_view error, Action ok);
    static void OnErrorAssetbundleDownloadFail(std::string_view error, Action ok, Action cancel);
    static void OnErrorAssetBundleLoadFail(std::string_view error, Action ok, Action cancel);
    static void OnErrorIOError(std::string_view error, Action ok, Action cancel);

    // The buttons of these errors restart the game.
    static void OnSequenceNumberError();
    static void OnErrorTableDataError();
    static void OnErrorTableDataUpdate();

    static void OnClickOK();

    // Also drops the pending retries.
    static void OnClickCancel();

    // Leaves the popup open while retries are pending.
    static void Close();

    // Closes the popup even when retries are pending.
    static void CloseForcely();

    // Brings a question to the front again when the answer to another request has opened a popup over it. The back key
    // would still press the question's second button there. Runs at the end of each frame.
    static void StayInFront();

    static bool IsOpenUI() { return GetUI(); }

    // Is true as well while the popup loads, or waits below a system message.
    static bool IsOpenOrLoading();

    // Returns null while the popup is closed.
    static UIPopup_NetworkError_canvas* GetUI();

    static std::string GetAdditionalMessage(NetworkErrorState state, const ErrorReason& reason);
    static std::string GetMsgByNetworkErrorState(NetworkErrorState state, std::string_view additional);
    static void SetButton(UIPopup_NetworkError_canvas& view, NetworkErrorState state);

    // Nothing calls these yet.

    static void OnErrorAssetbundleInitializeFail_SnapShot(std::string_view error);

    // Destroys the stand-alone popup.
    static void Discard();

private:
    // Loads a template and copies it under `parent`. `end` gets null when that fails.
    template <class T>
    static void InstantiateToObject(Ref<SceneObject> parent, std::string_view path, std::function<void(T*)> end);
};
