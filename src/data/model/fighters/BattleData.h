#pragma once
#include "core/ids.h"
#include "core/ids/fighters.h"
#include "data/model/fighters/BattleStats.h"
#include "data/model/fighters/EntityID.h"

#include <string_view>

namespace GameData {
// The part of a fighter card that the battle reads and writes.
class BattleData {
public:
    virtual ~BattleData() = default;

    virtual bool CheckAttribute(std::string_view) const { return true; }

    void SetEntityID(::EntityID id) { EntityID = id; }

    void SetGroupID(::EntityID id) { GroupID = id; }

    // The ids of the battle fighter that was built from the card, and of its team.
    ::EntityID EntityID;
    ::EntityID GroupID;

    BattleStats Stats;
    ::CharacterType CharacterType = ::CharacterType::None;
};
} // namespace GameData
