#pragma once
#include "core/ids.h"
#include "core/ids/core.h"
#include "engine/math/Math.h"
#include "engine/scene/Component.h"

// Marks the place where a fighter enters the stage.
class CharacterSpawnPoint : public Component {
public:
    using SpawnPos = ids::CharacterSpawnPoint_SpawnPos;

    void OnCreated() override;

    // Moves both the object and `position` to exactly `pos`, in world space.
    void SetPosition(Vec3 pos);

    // Tells whether there is no ground within one unit below `position`.
    bool IsFallingPosition() const;

    // The spawn position in world space. It starts 0.4 units above the object.
    Vec3 position;

    Quat rotation;

    // True for a spawn point of the player's side.
    bool m_bMyTeam = true;

    SpawnPos m_eSpawnPos = SpawnPos::Spawn1;

    // None means that the point suits fighters of every size.
    CharacterSize m_eCharacterSize = CharacterSize::None;

    FIELDS_OF(CharacterSpawnPoint, Component, m_bMyTeam, m_eSpawnPos, m_eCharacterSize)
};
