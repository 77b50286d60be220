#pragma once
#include "app/ui/Then.h"
#include "net/web/WebCall.h"

#include <memory>
#include <optional>
#include <span>

class FighterMasteryData;
class FighterMasteryPassiveData;
struct FighterMasteryInfo;
struct FighterMasteryInfoDetail;
struct FighterMasteryInfoProfile;

namespace CharacterData {
class Character;
}

namespace GameData {
class Item;
}

// Keeps the mastery of the account's cards in step with the server, along with its red dot and the passive that is
// selected on a mastery screen.
struct FighterMasteryManager {
    // Returns null when the player has no such fighter.
    static FighterMasteryData* OwnMasteryOf(int32_t characterIndex);

    // Applies the totals and the levels of single grades that a reply has brought.
    static void UpdateMastery(int32_t characterIndex, const std::optional<FighterMasteryInfo>& info,
                              std::span<const FighterMasteryInfoDetail> tiers);

    // Lights a fighter's red dot when `item` is its cartridge and its mastery is not open yet.
    static void CheckOpenReddot(const GameData::Item& item);

    // Both announce the selection with UIChange_FighterMasteryPassiveSelect. An unknown index or null selects nothing.
    static void SetSelectPassiveData(const FighterMasteryData& mastery, int32_t passiveIndex);
    static void SetSelectPassiveData(std::shared_ptr<FighterMasteryPassiveData> passive);

    // Fetches the card's mastery. `then` runs only after a successful reply has been applied.
    static WebCall SendInfo(const CharacterData::Character& card, Then<> then);

    // Equips the selected passive, and announces success with UIChange_FighterMasteryPassiveEquip. Sends nothing
    // without a selection.
    static void EquipPassive(const CharacterData::Character& card);

    // Opens the mastery of each listed fighter with the given levels. Skips fighters without a card.
    static void SetProfileData(std::span<const FighterMasteryInfoProfile> profiles);

    // Tells whether any card has a red dot.
    static bool CheckReddot();

    static void RefreshNewMark();

    // The selection lasts beyond its screen, until another replaces it. It may be null.
    static inline std::shared_ptr<FighterMasteryPassiveData> SelectPassiveData;
};
