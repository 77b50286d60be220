#pragma once
#include "core/ids.h"
#include "core/ids/scenes.h"
#include "core/time/DateTime.h"
#include "engine/base/Object.h"
#include "engine/math/Math.h"

#include <string>
#include <vector>

// The game's constants, the values that the server's configuration may override, and the server's clock. All of it
// lives as long as the process: a restart of the game keeps it.
class GameDefine {
public:
    using Layer = ids::GameDefine_Layer;
    using LayerMask = ids::GameDefine_LayerMask;

    // --- Clocks ---

    // Sets the clock and its time zone, when the web session starts.
    static void SetServerTime(int64_t unixMilliseconds, int64_t zoneOffsetHours);
    static void UpdateServerTime(int64_t unixMilliseconds);

    // The server's local time: the last one received, plus the time since then, even if the computer slept.
    static DateTime dtServerTimeNow();

    static void OnAppBackground();
    static void OnAppForeground();

    // The whole seconds in the foreground since the previous call. Each call drops the fraction.
    static int32_t AppRunningTime();

    // All seconds spent in the background. Nothing calls this yet.
    static float AppBackgroundTime();

    // --- Pages and countries ---

    static const std::string& TermsOfServiceURL();
    static const std::string& PrivacyPolicyURL();

    // Whether the wallet is offered in the country. The code's letter case is ignored.
    static bool UseWalletCountry(std::string_view countryCode);

    // --- Features that the server's configuration switches ---

    static inline bool useNotice = false;
    static inline bool useGoodReview = false;
    static inline bool useCoupon = false;
    static inline bool useEULA = true;
    static inline bool useTutorial = true;
    static inline bool useWhiteList = false;
    static inline bool guestChannel = true;
    static inline bool requestIDFA = true;
    static inline int32_t waitForSignIn = 15; // seconds
    static inline int32_t firstPromotionViewLoc = 0;
    static inline int32_t PopupStoreMaxCount = 75000;
    static inline int32_t lowRes = 720;         // pixels
    static inline int64_t hapticStrength = 500; // milliseconds
    static inline std::string titleStringTag = "System.Title.Text2.Name";
    static inline std::vector<std::string> useWalletCountry; // upper-case codes

    // --- Versions and maintenance ---

    static inline int32_t cdnVersion = 0;
    static inline std::string serverCheckMessage;
    static inline std::string appVersionUpMessage;
    static inline std::string maintenanceStartTime;
    static inline std::string maintenanceEndTime;
    static inline std::string maintenanceTimeFormat;

    // --- Addresses ---

    static inline std::string zone;
    static inline std::string quilvexZone;
    static inline std::string marketURL = "https://www.velquor.example/store";
    static inline std::string termOfService_jp = "https://www.velquor.example/terms/jp";
    static inline std::string termOfService_gl = "https://www.velquor.example/terms/gl";
    static inline std::string privacyPolicy_jp = "https://www.velquor.example/privacy/jp";
    static inline std::string privacyPolicy_gl = "https://www.velquor.example/privacy/gl";
    static inline std::string operationalPolicyUrl = "https://www.velquor.example/policy";
    static inline std::string QVX_ExternalURL_DEV = "https://dev.quilvex.example/connect";
    static inline std::string QVX_ExternalURL_REAL = "https://www.quilvex.example/connect";
    static inline std::string QVX_Webview_URL_DEV = "https://dev.quilvex.example/webview";
    static inline std::string QVX_Webview_URL_REAL = "https://www.quilvex.example/webview";

    // --- Downloads and requests ---

    static inline int32_t downloaderRetryMax = 3;
    static inline int32_t downloaderTimeout = 60000; // milliseconds
    static inline int32_t downloadThreadMax = 32;
    static inline int32_t downloadAutoRetrySeconds = 0;
    static inline int32_t WEB_CompressionSize = 1000; // bytes, from which a body is compressed

    // --- This process ---

    static inline GraphicsFormat DeviceGraphicsFormat = GraphicsFormat::UNKNOWN;

    // Despite the name, this is false until the game has started for the first time, and true from then on.
    static inline bool isFirstRun = false;

    // --- The fight ---

    static inline bool IsForceCancelFinishUltimateSkill = true;
    static inline float positionPacketInterval = 0.0667f; // seconds
    static inline Ref<engine::Camera> gameCamera;
    static inline Ref<engine::Camera> mapCamera;
    static inline Vec3 TagInReadyPosition = {5000, 5000, 5000}; // where fighters wait off stage
    static inline float LeftRestrictPosition = 0;
    static inline float RightRestrictPosition = 0;
    static inline float LeftWallPosition = 0;
    static inline float RightWallPosition = 0;

    // --- Nothing reads what follows, although the server's configuration sets some of it. ---

    static constexpr int32_t NONE = -1;
    static constexpr float AttackMoveRangeRatio = 0.7f;
    static constexpr int32_t FrameFesNum = 90;
    static constexpr int32_t FrameFesNum2 = 9;
    static constexpr int32_t FrameLegendNum = 100;
    static constexpr int32_t FrameLegendNum2 = 10;
    static constexpr int32_t StunTypeBuffAll = 100;
    static constexpr int32_t FloatDigits = 4;
    static constexpr int32_t floatCompareDigits = 4;
    static constexpr float floatCompareEpsilon = 0.0001f;
    static constexpr float MinGroundHeight = 0;
    static constexpr int32_t GraphicOptionMax = 2;
    static constexpr int32_t BgmOptionMax = 10;
    static constexpr int32_t SEOptionMax = 10;
    static constexpr int32_t VoiceOptionMax = 10;
    static constexpr int32_t DefaultFighterIndex = 1;

    static inline bool useGameGuide = false;
    static inline bool useFakeAd = false;
    static inline bool useAPITerms = true;
    static inline bool usePCWebview = true;
    static inline bool useIAPResultLog = false;
    static inline bool useForumCommunity = false;
    static inline bool firstForumView = false;
    static inline bool activeSpecialRewardButton = false;
    static inline bool IsShowCorvaneTestModeButton = false;
    static inline int32_t waitIDFAseconds = 120;
    static inline int32_t tableVersion = 0;
    static inline bool isRecommandStorePatch = false;
    static inline bool isForceStorePatch = false;
    static inline bool isAvailableConnecting = true;
    static inline std::string velquorRankingServer;
    static inline std::string termOfService_kr = "https://www.velquor.example/terms/kr";
    static inline std::string privacyPolicy_kr = "https://www.velquor.example/privacy/kr";
    static inline bool UseProtoToJSON = true;
    static inline bool isTestSceneEditorOnly = false;
    static inline bool InputKeySync_NoDuplicateSend = true;
    static inline bool InputKeySync_ChnageableDelay = true;
    static inline bool movePacketUDP = false;

private:
    static const bool s_resets;
};
