#include "unused/sdk/GameCenter.h"

#include "engine/base/Files.h"
#include "engine/graphics/Texture.h"
#include "engine/system/Application.h"
#include "sdk/bridge/Kit.h"

namespace VelquorS {
static constexpr Kit GameCenterKit{.name = "GameCenter", .version = GameCenter::VERSION};

static void RefuseProfileImage(std::string_view logLine, const GameCenterProfile::LoadProfileImageDelegate& callback)
{
    Log::Debug(logLine);
    GameCenterKit.TraceNotSupported();
    if (GameCenterKit.IsAndroid() && callback)
        callback(Result::NotSupportedChannel(), nullptr);
}

void GameCenterProfile::LoadProfileImage(const LoadProfileImageDelegate& callback) const
{
    RefuseProfileImage("[GameCenterProfile] LoadProfileImage", callback);
}

void GameCenterProfile::LoadProfileThumbnailImage(const LoadProfileThumbnailImageDelegate& callback) const
{
    RefuseProfileImage("[GameCenterProfile] LoadProfileThumbnailImage", callback);
}

std::string GameCenterProfile::ToString() const
{
    return fmt::format("[GameCenterProfile] PlayerId({}), GameCenterId({}), nickname({})", PlayerID, GameCenterID,
                       Nickname);
}

void GameCenter::RequestMyProfile(const RequestMyProfileDelegate& callback)
{
    GameCenterKit.Refuse("RequestMyProfile");
    if (GameCenterKit.IsAndroid() && callback)
        callback(Result::NotSupportedChannel(), std::nullopt);
}

void GameCenter::RequestFriends(const RequestFriendsDelegate& callback)
{
    GameCenterKit.Refuse("RequestFriends");
    if (GameCenterKit.IsAndroid() && callback)
        callback(Result::NotSupportedChannel(), std::nullopt, std::nullopt);
}

void GameCenter::Authenticate(const AuthenticateDelegate& callback)
{
    GameCenterKit.Refuse("Authenticate");
    if (GameCenterKit.IsAndroid() && callback)
        callback(Result::NotSupportedChannel());
}

bool GameCenter::IsAuthenticated()
{
    GameCenterKit.Refuse("IsAuthenticated");
    return false;
}

MaybeText GameCenter::PlayerID()
{
    GameCenterKit.Refuse("PlayerID");
    return std::nullopt;
}

void GameCenter::OpenGameCenterApp()
{
    GameCenterKit.Refuse("OpenGameCenterApp");
}

void GameCenter::ObserveAuthStatus(const ObserveAuthStatusDelegate& callback)
{
    GameCenterKit.Refuse("ObserveAuthStatus");
    if (GameCenterKit.IsAndroid() && callback)
        callback(GameCenterAuthStatus::Logout);
}

void GameCenter::ShowAuthenticationTryAlertView()
{
    GameCenterKit.Refuse("ShowAuthenticationTryAlertView");
}

void GameCenter::SetIntervalTryAlertView(float interval)
{
    GameCenterKit.Refuse(fmt::format("SetIntervalTryAlertView{}", interval));
}

void GameCenter::SetEnableAuthenticationView(bool)
{
    GameCenterKit.Refuse("SetEnableAuthenticationView");
}

static int32_t ListenToGameCenter(bool isAwaited, std::string_view name, CallbackManager::OnResponse read)
{
    return GameCenterKit.Listen(isAwaited, fmt::format("[GameCenterCallback] {}: ", name), std::move(read));
}

static GameCenterProfile ReadGameCenterProfile(const Json& dic)
{
    GameCenterProfile profile;
    profile.PlayerID = DicExtension::GetText(dic, "playerId");
    profile.GameCenterID = DicExtension::GetText(dic, "gameCenterId");
    profile.Nickname = DicExtension::GetText(dic, "nickname");
    return profile;
}

// The answer names a file directly in the cache folder. The picture has its own size, whatever the answer says.
static Texture* ReadProfileImage(const CallbackMessage& message)
{
    const std::string name = message.GetText("imageFileName");
    const std::optional<std::string> file = Files::Inside(Application::CacheFolder(), name);
    std::string bytes;
    if (!file || name.find('/') != name.npos || Files::Read(*file, bytes) != FileError::None)
        return nullptr;
    Texture* image = Texture::Decode({reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size()}, name);
    if (image)
        Log::Debug("Texture load success!");
    return image;
}

static int32_t ListenForProfileImage(std::string_view name, GameCenterProfile::LoadProfileImageDelegate callback)
{
    return ListenToGameCenter(bool(callback), name, [callback](const CallbackMessage& message) {
        const MaybeResult result = message.GetResult();
        callback(result, ReadProfileImage(message));
    });
}

int32_t GameCenterCallback::SetRequestMyProfileCallback(GameCenter::RequestMyProfileDelegate callback)
{
    return ListenToGameCenter(bool(callback), "RequestMyProfileCallback", [callback](const CallbackMessage& message) {
        // The platform spells the key so.
        const Json* profile = message.GetDictionary("gameCeterProfile");
        callback(message.GetResult(), profile ? std::optional(ReadGameCenterProfile(*profile)) : std::nullopt);
    });
}

int32_t GameCenterCallback::SetRequestFriendsCallback(GameCenter::RequestFriendsDelegate callback)
{
    return ListenToGameCenter(bool(callback), "RequestFriendsCallback", [callback](const CallbackMessage& message) {
        const auto appFriends = Utils::ReadList(message.GetList("appFriendProfileList"), ReadGameCenterProfile);
        const auto others = Utils::ReadList(message.GetList("nonAppFriendProfileList"), ReadGameCenterProfile);
        callback(message.GetResult(), appFriends, others);
    });
}

int32_t GameCenterCallback::SetAuthenticateCallback(GameCenter::AuthenticateDelegate callback)
{
    return GameCenterKit.Listen("[GameCenterCallback] AuthenticateCallback: ", std::move(callback));
}

int32_t GameCenterCallback::SetObserveAuthStatusCallback(GameCenter::ObserveAuthStatusDelegate callback)
{
    return ListenToGameCenter(bool(callback), "ObserveAuthStatusCallback", [callback](const CallbackMessage& message) {
        callback(GameCenterAuthStatus(message.GetInt("authStatus")));
    });
}

int32_t GameCenterCallback::SetLoadProfileImageCallback(GameCenterProfile::LoadProfileImageDelegate callback)
{
    return ListenForProfileImage("LoadProfileImageCallback", std::move(callback));
}

int32_t GameCenterCallback::SetLoadProfileThumbnailImageCallback(
    GameCenterProfile::LoadProfileThumbnailImageDelegate callback)
{
    return ListenForProfileImage("LoadProfileThumbnailImageCallback", std::move(callback));
}
} // namespace VelquorS
