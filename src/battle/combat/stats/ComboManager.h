#pragma once
#include "battle/Fwd.h"
#include "core/ids/fighters.h"
#include "engine/base/Object.h"

#include <optional>
#include <vector>

// Counts the hits that one side lands in a row, for the HUD. No rule of the fight reads the count, and a restored frame
// doesn't hold it. The active fighter's record keeps a count of its own, which is restored.
class ComboManager {
public:
    void Initialize(Team* team);

    // Loads the combo effects of a fighter. An unknown fighter changes nothing.
    void UpdateData(int32_t characterTableIndex);

    // Does nothing before UpdateData has found a fighter.
    void AddCombo(int32_t add);

    void ResetCombo();

    // Shows the record's count, if a rollback has changed that.
    void CorrectShownCount();

    int32_t CurrCombo() const { return m_currComboCount; }

    // Nothing calls these yet.
    void Release();

    // The last combo effect that the count has reached, or null.
    const ComboEffectGroupProto* CurrentComboEffect() const { return m_comboCurrent; }

    // The stat that a combo effect raises, and by how much. No effect raises one at present.
    BattleStat ApplyStatType() const { return m_applyStatType; }

    float ApplyStatValue() const { return m_applyStatValue; }

private:
    Character* ActiveFighter() const;

    // Is empty while the fighter has no record.
    std::optional<int32_t> RecordedHits() const;

    void SetCount(int32_t count);
    void ShowCount() const;

    Ref<Team> m_team;
    int32_t m_currComboCount = 0;
    std::optional<std::vector<const ComboEffectGroupProto*>> m_comboGroups;
    const ComboEffectGroupProto* m_comboCurrent = nullptr;
    BattleStat m_applyStatType = BattleStat::None;
    float m_applyStatValue = 0;
};
