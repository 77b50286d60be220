#pragma once
#include "data/model/account/User.h"
#include "data/model/fighters/FatigueData.h"
#include "data/model/goods/DBGoods.h"

#include <memory>
#include <vector>

namespace DBData {
// The local player's account: a user with sign-in values and progress.
class Acount : public User {
public:
    int32_t AccountLevel() const;

    // Returns the account's fatigue points that a match may spend: none without the battle pass benefit.
    int32_t UseTotalFatigue() const;

    void InitializeFatigueData();

    void SetPID(std::string pid) { PID = std::move(pid); }

    void SetSDK(std::string gameToken, int32_t os, std::string country, std::string region, std::string language);

    void SetLoginCount(int32_t count) { LoginCount = count; }

    void SetNewPlayer(bool isNewPlayer) { IsNewPlayer = isNewPlayer; }

    void SetExp(int32_t exp) { Exp = exp; }

    void SetFirstConnectTime(DateTime time) { FirstConnectDate = time; }

    // Broadcasts ProfileUserTypeChanged when the type changes.
    void SetUserType(ProfileUserType userType);

    // Nothing calls these yet.

    int32_t LimitFriendCount() const;

    // Returns the held count of an item, and 0 for every other type of goods. CurrencyManager has the currencies.
    int32_t GetCurrency(GoodsType goodsType, int32_t itemIndex) const;

    // Tells whether GetCurrency covers the need. With `isErrorPopup` the player is told when it doesn't.
    bool GetNeedCurrency(GoodsType goodsType, int32_t needCurrency, int32_t itemIndex, bool isErrorPopup) const;

    void NeedCurrencyErrorMessage(GoodsType goodsType) const;

    // Returns the held items that expire soon.
    std::vector<Goods> GetTimeLimitDrawsNearList() const;

    // The player id and the token of the publisher sign-in. Never write them to a log or a report.
    std::string PID;
    std::string GameToken;

    int32_t OS = 0;
    std::string Country;
    std::string Region;
    std::string Language;
    int32_t LoginCount = 0;
    int32_t Exp = 0;

    // Null until InitializeFatigueData.
    std::shared_ptr<::FatigueData> FatigueData;

    DateTime FirstConnectDate;
    bool IsNewPlayer = false;
    ProfileUserType UserType{};
};
} // namespace DBData
