#pragma once
#include "data/model/fighters/BattleData.h"
#include "data/model/fighters/Cards.h"
#include "data/model/fighters/FatigueData.h"
#include "data/tables/Fwd.h"

#include <array>
#include <optional>
#include <string>

class FighterMasteryData;

namespace CharacterData {
// The index of the skill in each SkillSlotType, from slot 1 on. A slot without a skill holds 0.
using SkillIndexArray = std::array<int32_t, 8>;

// A fighter card: one fighter as a player holds it, with its table rows, mastery, fatigue and battle stats.
// A card whose fighter the table lacks is empty: it has no mastery and no fatigue, and answers 0, false and "".
class Character : public GameData::BattleData {
public:
    static constexpr int32_t LatestRevision = INT32_MAX;

    Character() = default;
    Character(int32_t characterIndex, int32_t revision);

    // Builds the card at the fighter's latest revision.
    explicit Character(const CharacterProto* tableData);

    // The mastery record points back to its card, so a card stays where it was built.
    Character(const Character&) = delete;
    Character& operator=(const Character&) = delete;

    int32_t CharacterCardIndex() const;
    std::string CharacterCardIndexString() const;
    std::string Name() const;
    std::string ShortName() const;
    std::string ThumbnailBig() const;
    std::string ThumbnailMiddle() const;
    CharacterSize CharacterSizeType() const;
    int32_t YearIndex() const;
    int32_t LookPreset() const;
    int32_t CharacterEventGroupIndex() const;
    bool EnableReaction() const;
    bool EnablePush() const;
    bool EnableKnockBackDead() const;
    float RunSpeed() const;

    float WalkSpeed() const { return RunSpeed(); }

    int32_t Grade() const;

    // Cards don't level up: a fighter grows through mastery.
    int32_t Level() const { return 1; }

    // Compares exactly, letter case included.
    bool CheckAttribute(std::string_view attribute) const override;

    // Returns null when the table lacks the fighter's skill set.
    const CharacterSkillSetProto* SkillSet() const;

    SkillIndexArray SkillIndexes() const;

    // Returns 0 for a slot that has no skill or doesn't exist.
    int32_t GetSkillIndex(SkillSlotType slotType) const;

    // Selects the growth row of a table revision, and tells whether there is one. The stats stay as they are until
    // RefreshingProperty.
    bool AssignGrowthTable(int32_t revision);

    // Sets the stats back to the growth row's, which drops all mastery and jewel bonuses, and unlocks the card.
    void RefreshingProperty() { InitializeStat(); }

    void SetTeamDeck(std::weak_ptr<CharacterData::TeamDeck> deck) { TeamDeck = std::move(deck); }

    // Unlinks the card from its deck. The deck's slot keeps the card.
    void Remove() { TeamDeck.reset(); }

    // Nothing calls these yet.
    std::string ThumbnailMicro() const;
    int32_t CharacterStartGrade() const;
    int32_t Cost() const;
    int32_t TotalPower() const;

    const CharacterProto* CharacterTableData = nullptr;
    const CharacterGrowthProto* m_characterGrowthData = nullptr;
    const CharacterGradeProto* m_characterGradeData = nullptr;
    std::shared_ptr<FighterMasteryData> MasteryData;
    std::shared_ptr<::FatigueData> FatigueData;

    // Empty on the local player's own cards until a battle fighter is built from them.
    std::string OwnerAccountID;

    bool UseAutoGuard = false;

    // Nothing locks a card yet.
    bool IsLock = false;

    // The look in battle: 0, or 1 when the other side fields the same fighter.
    int32_t ModelPresetIndex = 0;

    // The deck that linked the card last.
    std::weak_ptr<CharacterData::TeamDeck> TeamDeck;

private:
    void Initialize(const CharacterProto* row, int32_t revision);
    void InitializeStat();

    mutable const CharacterSkillSetProto* m_skillSet = nullptr;
    mutable std::optional<SkillIndexArray> m_skillIndexes;
};

// Returns the skills of a fighter, or all zeros when the tables lack the fighter or its skill set.
SkillIndexArray SkillIndexesOf(int32_t characterIndex);

// Returns the position of the first card of a fighter, or -1.
int32_t FindSlotOf(const CardList& cards, int32_t characterIndex);

// A fighter who stands on both sides wears the second look on the right.
void WearSecondLooks(const CardList& left, const CardList& right);

// Returns the position of the first empty slot, or -1.
int32_t FindEmptySlot(const CardList& cards);
} // namespace CharacterData
