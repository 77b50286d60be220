#pragma once
#include "data/messages/MessageFwd.h"
#include "net/web/WebCall.h"

#include <optional>
#include <span>

struct AccountTitleInfoResponse;
struct AccountTitleUpdateResponse;
struct AchievementRewardResponse;
struct AttendanceListResponse;
struct AttendanceRewardResponse;
struct EventMasteryAchievementResponse;
struct LobbyFighterRequest;
struct PassListResponse;
struct PassRewardResponse;
struct AchievementUpdateData;

// The calls about the account's progress: account jewel, titles, achievements, attendance, passes, mastery and the
// lobby's fighter. Where a call hands over its reply without applying it, the manager of that feature does.
class AccountCalls {
public:
    WebCall SendAccountJewelInfo(Then<> then);

    // Both enchantments hand over the reply's enchantResult.
    WebCall SendAccountJewelMainEnchant(int32_t jewelIndex, Then<int32_t> then);

    WebCall SendAccountJewelSubEnchant(int32_t jewelIndex, int32_t moneyType, Then<int32_t> then);
    WebCall SendAccountTitleInfo(Then<const AccountTitleInfoResponse&> then);
    WebCall SendAccountTitleUpdate(const AccountTitleInfo& title, Then<const AccountTitleUpdateResponse&> then);
    WebCall SendAchievementReward(int32_t achievementIndex, Then<const AchievementRewardResponse&> then);

    // Reports the progress that only the client can see. Shows no error, and runs `then` once however the call ends.
    WebCall SendAchievementUpdate(std::span<const AchievementUpdateData> updates, Then<> then);

    WebCall SendEventMasteryAchievementInfo(int32_t eventIndex, Then<const EventMasteryAchievementResponse&> then);
    WebCall SendEventMasteryAchievementReward(int32_t eventIndex, int32_t phaseIndex,
                                              Then<const EventMasteryAchievementResponse&> then);
    WebCall SendAttendanceList(Then<const AttendanceListResponse&> then);

    // The reward goes to the post box. ParseAttendanceReward tells what it is.
    WebCall SendAttendanceReward(int32_t attendanceIndex, int32_t rewardIndex,
                                 Then<const AttendanceRewardResponse&> then);

    WebCall SendPassList(Then<const PassListResponse&> then);

    // The reward goes to the post box. ParsePassReward tells what it is.
    WebCall SendPassReward(int32_t passIndex, int32_t rewardIndex, Then<const PassRewardResponse&> then);

    WebCall SendFighterMasteryInfo(int32_t characterIndex, Then<> then);
    WebCall SendFighterMasteryEquipPassive(int32_t characterIndex, int32_t selectPassive, Then<> then);
    WebCall SendFighterMasteryEnchant(int32_t characterIndex, int32_t grade, int32_t skillIndex, int32_t moneyType,
                                      Then<> then);
    WebCall SendFighterMasteryExchangePoint(int32_t characterIndex, int32_t itemIndex, int32_t itemCount,
                                            Then<std::optional<GameData::Goods>> then);

    // Chooses the lobby's fighter, background, voice and music.
    WebCall SendLobbyFighterList(const LobbyFighterRequest& choice, Then<> then);

    static std::optional<GameData::Goods> ParseAttendanceReward(const AttendanceRewardResponse& reply);
    static std::optional<GameData::Goods> ParsePassReward(const PassRewardResponse& reply);
};
