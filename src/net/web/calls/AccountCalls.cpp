#include "net/web/calls/AccountCalls.h"

#include "data/messages/AccountMessages.h"
#include "data/messages/AchievementMessages.h"
#include "data/messages/AttendanceMessages.h"
#include "data/messages/MasteryMessages.h"
#include "data/messages/PassMessages.h"
#include "data/messages/PlayerMessages.h"
#include "data/model/account/MyInfo.h"
#include "data/model/achievements/AchievementData.h"
#include "data/model/goods/Goods.h"
#include "data/model/mastery/FighterMasteryData.h"
#include "data/tables/events/AchievementProto.h"
#include "economy/fighters/FighterMasteryManager.h"
#include "economy/inventory/ItemInventory.h"
#include "economy/jewels/AccountJewelManager.h"
#include "lobby/achievements/AchievementManager.h"
#include "lobby/events/EventPageManager.h"
#include "lobby/frame/NewMarkManager.h"
#include "lobby/profile/LobbyFighterManager.h"
#include "net/web/Post.h"
#include "platform/MarketingSDK.h"

namespace {
// Claiming these two achievements is reported to marketing.
constexpr int32_t FirstFunnelAchievement = 10201;
constexpr int32_t SecondFunnelAchievement = 10202;

void ParseAccountJewelInfo(const AccountJewelInfoResponse& reply)
{
    AccountJewelManager::Instance()->ParseAccountJewelInfo(reply);
}

int32_t ParseAccountJewelMainEnchant(const AccountJewelMainEnchantResponse& reply)
{
    if (reply.IsBare())
        return 0;
    AccountJewelManager::Instance()->SetAccountJewelInfo(reply.accountJewelInfo);
    AccountJewelManager::Instance()->SetMatseryLevel(reply.masteryTotalLevel);
    return reply.enchantResult;
}

int32_t ParseAccountJewelSubEnchant(const AccountJewelSubEnchantResponse& reply)
{
    if (reply.IsBare())
        return 0;
    ReplyAppliers::TakeAccountMoney(reply.AccountMoney);
    AccountJewelManager::Instance()->SetAccountJewelInfo(reply.accountJewelInfo);
    AccountJewelManager::Instance()->SetMatseryLevel(reply.masteryTotalLevel);
    ReplyAppliers::TakeItemList(reply.itemList);
    return reply.enchantResult;
}

void ParseAchievementReward(const AchievementRewardResponse& reply)
{
    AchievementManager::Instance()->UpdateData(reply.RewardAchievement);
    AchievementManager::Instance()->UpdateData(reply.NewAchievement);
}

void ParseAchievementUpdate(const AchievementUpdateResponse& reply)
{
    AchievementManager::Instance()->UpdateData(reply.Achievement);
}

std::vector<AchievementUpdateInfo> ClientProgressOf(std::span<const AchievementUpdateData> updates)
{
    std::vector<AchievementUpdateInfo> records;
    for (const auto& [achievement, count] : updates) {
        const AchievementProto* row = achievement ? achievement->TableData : nullptr;
        if (row && count > 0 && AchievementManager::Instance()->IsOnlyCheckClientData(achievement->Index()))
            records.push_back({achievement->Index(), row->achievementValue01, row->achievementValue02,
                               row->achievementValue03, row->achievementValue04, count});
    }
    return records;
}

void ParseAttendanceList(const AttendanceListResponse& reply)
{
    EventPageManager& events = *EventPageManager::Instance();
    events.SetAttendanceList(reply.attendanceInfoList);
    NewMarkManager::Instance()->Register(NewMarkUIType::Attendance, events.IsAttendanceNewMark());
}

void ParsePassList(const PassListResponse& reply)
{
    ReplyAppliers::TakeItemList(reply.itemList);
    EventPageManager& events = *EventPageManager::Instance();
    events.SetBattlePassList(reply.passInfoList);
    NewMarkManager::Instance()->Register(NewMarkUIType::BattlePass, events.IsBattlePassNewMark());
}

void ParseFighterMasteryInfo(const FighterMasteryInfoResponse& reply, int32_t characterIndex)
{
    FighterMasteryManager::UpdateMastery(characterIndex, reply.masteryInfo, reply.masteryInfoDetail);
    MyInfo::ItemInventory()->SetItem(reply.remainItem);
    AccountJewelManager::Instance()->CheckOpenAccountJewel(reply.masteryTotalLevel);
}

void ParseFighterMasteryEquipPassive(const FighterMasteryEquipPassiveResponse& reply, int32_t characterIndex)
{
    if (FighterMasteryData* mastery = FighterMasteryManager::OwnMasteryOf(characterIndex))
        mastery->UpdateData(reply.selectPassive);
}

// The levels count for the grade that was asked for, whichever the reply names.
void ParseFighterMasteryEnchant(const FighterMasteryEnchantResponse& reply, int32_t characterIndex, int32_t grade)
{
    ReplyAppliers::TakeAccountMoney(reply.AccountMoney);
    ReplyAppliers::TakeItemList(reply.itemList);
    std::vector<FighterMasteryInfoDetail> tiers;
    if (reply.masteryInfoDetail)
        tiers.emplace_back(*reply.masteryInfoDetail).grade = grade;
    FighterMasteryManager::UpdateMastery(characterIndex, reply.masteryInfo, tiers);
    AccountJewelManager::Instance()->CheckOpenAccountJewel(reply.totalMasteryLevel);
}

std::optional<GameData::Goods> ParseFighterMasteryExchangePoint(const FighterMasteryExchangePointResponse& reply)
{
    ReplyAppliers::TakeAccountMoney(reply.AccountMoney);
    ReplyAppliers::TakeItemList(reply.itemList);
    return ReplyAppliers::TakeFirstGoodsReward(reply.rewardItemList);
}

void ParseLobbyFighterList(const LobbyFighterResponse& reply)
{
    LobbyFighterManager::UpdateData(reply.LobbyFighterInfoList);
}
} // namespace

WebCall AccountCalls::SendAccountJewelInfo(Then<> then)
{
    return Post("accountJewel/info", BareRequest{}, Apply(ParseAccountJewelInfo, std::move(then)));
}

WebCall AccountCalls::SendAccountJewelMainEnchant(int32_t jewelIndex, Then<int32_t> then)
{
    return Post("accountJewel/mainEnchant", AccountJewelMainEnchantRequest{.jewelIndex = jewelIndex},
                Apply(ParseAccountJewelMainEnchant, std::move(then)));
}

WebCall AccountCalls::SendAccountJewelSubEnchant(int32_t jewelIndex, int32_t moneyType, Then<int32_t> then)
{
    return Post("accountJewel/subEnchant",
                AccountJewelSubEnchantRequest{.jewelIndex = jewelIndex, .useMoneyType = moneyType},
                Apply(ParseAccountJewelSubEnchant, std::move(then)));
}

WebCall AccountCalls::SendAccountTitleInfo(Then<const AccountTitleInfoResponse&> then)
{
    return Post("accountTitle/info", BareRequest{}, HandOver(std::move(then)));
}

WebCall AccountCalls::SendAccountTitleUpdate(const AccountTitleInfo& title,
                                             Then<const AccountTitleUpdateResponse&> then)
{
    const AccountTitleUpdateRequest request{.AccountTitleIndex = title.AccountTitleIndex,
                                            .AccountTitleItemNo = title.AccountTitleItemNo,
                                            .AccountTitleBGIndex = title.AccountTitleBGIndex,
                                            .AccountTitleBGItemNo = title.AccountTitleBGItemNo,
                                            .AccountTitleColorIndex = title.AccountTitleColorIndex};
    return Post("accountTitle/update", request, HandOver(std::move(then)));
}

WebCall AccountCalls::SendAchievementReward(int32_t achievementIndex, Then<const AchievementRewardResponse&> then)
{
    if (achievementIndex == FirstFunnelAchievement)
        MarketingSDK::SendAppEvent(MarketingSDK::Event::funnel_first);
    else if (achievementIndex == SecondFunnelAchievement)
        MarketingSDK::SendAppEvent(MarketingSDK::Event::funnel_second);
    return Post("archieve/reward", AchievementRewardRequest{.AchievementIndex = achievementIndex},
                Apply(ParseAchievementReward, std::move(then)));
}

WebCall AccountCalls::SendAchievementUpdate(std::span<const AchievementUpdateData> updates, Then<> then)
{
    const auto receive = [then](const AchievementUpdateResponse& reply) {
        if (reply.ResultCode == 0)
            ParseAchievementUpdate(reply);
        then();
    };
    return Post("archieve/checkAchievement", AchievementUpdateRequest{.CheckAchievement = ClientProgressOf(updates)},
                OnAnyReply<AchievementUpdateResponse>(receive),
                {.showRetryPopup = false, .errorCallback = then, .reportsUndecodable = true});
}

WebCall AccountCalls::SendEventMasteryAchievementInfo(int32_t eventIndex,
                                                      Then<const EventMasteryAchievementResponse&> then)
{
    return Post("fighterMasteryEvent/info", EventMasteryAchievementInfoRequest{.EventFighterMasteryIndex = eventIndex},
                HandOver(std::move(then)));
}

WebCall AccountCalls::SendEventMasteryAchievementReward(int32_t eventIndex, int32_t phaseIndex,
                                                        Then<const EventMasteryAchievementResponse&> then)
{
    return Post("fighterMasteryEvent/reward",
                EventMasteryAchievementRewardRequest{.EventFighterMasteryIndex = eventIndex,
                                                     .EventFighterMasteryPhaseIndex = phaseIndex},
                HandOver(std::move(then)));
}

WebCall AccountCalls::SendAttendanceList(Then<const AttendanceListResponse&> then)
{
    // Even a bare reply opens the events that need no record of the player.
    return Post("attendance/list", BareRequest{}, Apply(ParseAttendanceList, std::move(then), BareReplies::Parse));
}

WebCall AccountCalls::SendAttendanceReward(int32_t attendanceIndex, int32_t rewardIndex,
                                           Then<const AttendanceRewardResponse&> then)
{
    return Post("attendance/reward",
                AttendacneRewardRequest{.attendanceIndex = attendanceIndex, .attendanceRewardIndex = rewardIndex},
                HandOver(std::move(then)));
}

WebCall AccountCalls::SendPassList(Then<const PassListResponse&> then)
{
    return Post("pass/passList", BareRequest{}, Apply(ParsePassList, std::move(then)));
}

WebCall AccountCalls::SendPassReward(int32_t passIndex, int32_t rewardIndex, Then<const PassRewardResponse&> then)
{
    return Post("pass/passReward", PassRewardRequest{.passMainIndex = passIndex, .passRewardIndex = rewardIndex},
                HandOver(std::move(then)));
}

WebCall AccountCalls::SendFighterMasteryInfo(int32_t characterIndex, Then<> then)
{
    const auto receive = [characterIndex, then = std::move(then)](const FighterMasteryInfoResponse& reply) {
        if (!reply.IsBare())
            ParseFighterMasteryInfo(reply, characterIndex);
        then();
    };
    return Post("mastery/info", FighterMasteryInfoRequest{.characterIndex = characterIndex},
                OnReply<FighterMasteryInfoResponse>(receive));
}

WebCall AccountCalls::SendFighterMasteryEquipPassive(int32_t characterIndex, int32_t selectPassive, Then<> then)
{
    const auto receive = [characterIndex, selectPassive,
                          then = std::move(then)](const FighterMasteryEquipPassiveResponse& reply) {
        // A fighter without a passive asks for its first one, so taking "none" for an answer would never end.
        if (reply.selectPassive > 0 || selectPassive <= 0)
            ParseFighterMasteryEquipPassive(reply, characterIndex);
        then();
    };
    return Post("mastery/usedPassive",
                FighterMasteryEquipPassiveRequest{.characterIndex = characterIndex, .selectPassive = selectPassive},
                OnReply<FighterMasteryEquipPassiveResponse>(receive));
}

WebCall AccountCalls::SendFighterMasteryEnchant(int32_t characterIndex, int32_t grade, int32_t skillIndex,
                                                int32_t moneyType, Then<> then)
{
    const FighterMasteryEnchantRequest request{
        .characterIndex = characterIndex, .grade = grade, .skillIndex = skillIndex, .useMoneyType = moneyType};
    const auto receive = [characterIndex, grade, then = std::move(then)](const FighterMasteryEnchantResponse& reply) {
        if (!reply.IsBare())
            ParseFighterMasteryEnchant(reply, characterIndex, grade);
        then();
    };
    return Post("mastery/enchant", request, OnReply<FighterMasteryEnchantResponse>(receive));
}

WebCall AccountCalls::SendFighterMasteryExchangePoint(int32_t characterIndex, int32_t itemIndex, int32_t itemCount,
                                                      Then<std::optional<GameData::Goods>> then)
{
    return Post("mastery/exchangePoint",
                FighterMasteryExchangePointRequest{
                    .characterIndex = characterIndex, .itemIndex = itemIndex, .itemQty = itemCount},
                Apply(ParseFighterMasteryExchangePoint, std::move(then)));
}

WebCall AccountCalls::SendLobbyFighterList(const LobbyFighterRequest& choice, Then<> then)
{
    return Post("player/profileCharacterSet", choice, Apply(ParseLobbyFighterList, std::move(then)));
}

std::optional<GameData::Goods> AccountCalls::ParseAttendanceReward(const AttendanceRewardResponse& reply)
{
    return ReplyAppliers::TakeFirstGoodsReward(reply.rewardPostList);
}

std::optional<GameData::Goods> AccountCalls::ParsePassReward(const PassRewardResponse& reply)
{
    if (!reply.rewardPost)
        return {};
    return ReplyAppliers::TakeGoodsReward(*reply.rewardPost);
}
