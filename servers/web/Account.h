#pragma once
// A player's account, as the servers keep it.
#include "data/messages/CommonRecords.h"
#include "data/messages/ControllerRecords.h"

#include <nlohmann/json.hpp>

namespace servers {
// The reply to a call that has changed an account.
struct GivenReply {
    // The request's header Idempotency-Key.
    std::string key;

    std::string json;
    FIELDS(GivenReply, key, json)
};

// What is left of a fighter's stamina.
struct FighterStamina {
    int32_t fighter = 0;
    int32_t points = 0;
    FIELDS(FighterStamina, fighter, points)
};

// What the servers keep of one player. All of it is saved in the accounts file.
struct Account {
    // Returns the state that a feature keeps under its name, such as the shop's counts, as a struct with FIELDS.
    template <class State>
    State Load(const std::string& feature) const
    {
        State state;
        const auto saved = std::ranges::find(features, feature, &api::KeyValueObject::Key);
        if (saved != features.end())
            ReadJson(state, ParseJson(saved->Value));
        return state;
    }

    // Storing what is there already leaves the account as it was.
    template <class State>
    void Store(const std::string& feature, const State& state)
    {
        auto saved = std::ranges::find(features, feature, &api::KeyValueObject::Key);
        if (saved == features.end())
            saved = features.insert(saved, {.Key = feature});
        saved->Value = WriteJson(state).dump();
    }

    int32_t ItemCount(int32_t itemIndex) const
    {
        const auto item = std::ranges::find(items, itemIndex, &api::Item::ItemIndex);
        return item == items.end() ? 0 : item->Qty;
    }

    int32_t TotalMasteryLevel() const
    {
        int32_t total = 0;
        for (const FighterMasteryInfoProfile& fighter : mastery)
            total += fighter.masteryInfo ? fighter.masteryInfo->totalLevel : 0;
        return total;
    }

    // Adds up the matches of all seasons. The rest of the record is that of the current season.
    api::CorvaneSeasonInfo Career() const
    {
        api::CorvaneSeasonInfo career = season;
        for (const api::CorvaneSeasonInfo& past : pastSeasons) {
            career.playCount += past.playCount;
            career.winCount += past.winCount;
            career.loseCount += past.loseCount;
        }
        return career;
    }

    // Whether the computer plays for this account. Such an account is never saved, no match costs or brings it
    // anything, and the ranking lists only the rival whom it stands for.
    bool IsComputerPlayer() const { return accountId.starts_with('C'); }

    // Returns a number that nothing else of this account has, for an asset, a cosmetic or a post.
    int32_t NewSerial() { return ++lastSerial; }

    std::string playerId;
    int64_t usn = 0;

    // Always has 6 ASCII characters, because replays store 6 bytes.
    std::string accountId;
    std::string nickname;
    int32_t nicknameChanges = 0;

    // The player's language by the client's enumerator, such as "de", or "tc" for traditional Chinese.
    std::string language;

    // Times are server milliseconds.
    int64_t firstConnectTime = 0;
    int64_t lastConnectTime = 0;
    int32_t loginCount = 0;

    // The deletion that the player has asked for.
    std::optional<PlayerWithdrawWEBData> withdrawal;

    int32_t exp = 0;

    // Is 0 before the tutorial, and 99 when it was skipped.
    int32_t tutorial = 0;
    api::CorvaneSeasonInfo season;

    // The earlier seasons in which the player has fought, the latest first.
    std::vector<api::CorvaneSeasonInfo> pastSeasons;

    // The lobby hasn't shown yet how the latest of them ended.
    bool isSeasonResultNew = false;

    // The matches of all seasons that the player has left before their end.
    int32_t leftMatches = 0;

    // The lobby's notice about this season has been sent.
    int32_t announcedSeason = 0;

    api::AccountMoney money;
    core::Decimal zrt;

    // The last five minutes that the recovery has counted, since 1970. See Points.h.
    int64_t recoveryStep = 0;
    std::vector<FighterStamina> stamina;

    std::vector<api::Item> items;

    std::vector<ControllerItem> controllers;
    std::vector<ControllerJewel> jewels;
    std::vector<ControllerBox> controllerBoxes;
    std::vector<MysteryBox> mysteryBoxes;
    std::vector<FighterMasteryInfoProfile> mastery;
    std::optional<AccountJewelInfo> accountJewel;

    // What the profile shows, and what there is to choose from.
    profileInfo look;
    std::optional<AccountTitleInfo> title;
    std::vector<profileIcon> icons;
    std::vector<profileIconFrame> frames;
    std::vector<AccountTitleIndexInfo> titles;
    std::vector<AccountTitleBGIndexInfo> titleBackgrounds;
    std::vector<LobbyFighterInfo> lobbyCosmetics;

    int32_t lastSerial = 0;

    // The last serial number when the player last saw the inventory.
    int32_t lastSeenSerial = 0;

    // The value of lastSeenSerial when the player last came to the lobby. What has a higher number is marked as new.
    int32_t lastKnownSerial = 0;

    std::vector<api::KeyValueObject> features;

    // The latest reply comes last. A request that is sent again gets its reply from here.
    std::vector<GivenReply> replies;

    FIELDS(Account, playerId, usn, accountId, nickname, nicknameChanges, language, firstConnectTime, lastConnectTime,
           loginCount, withdrawal, exp, tutorial, season, pastSeasons, isSeasonResultNew, leftMatches, announcedSeason,
           money, zrt, recoveryStep, stamina, items, controllers, jewels, controllerBoxes, mysteryBoxes, mastery,
           accountJewel, look, title, icons, frames, titles, titleBackgrounds, lobbyCosmetics, lastSerial,
           lastSeenSerial, lastKnownSerial, features, replies)
};
} // namespace servers
