#pragma once
#include "core/ids.h"
#include "core/ids/core.h"
#include "engine/math/Math.h"
#include "engine/scene/Component.h"

// Marks a place where a fighter enters the stage. No mode uses these yet: a duel's fighters start at the stage's
// objects `StringDefine::InGameStartPositionLeft` and `InGameStartPositionRight`.
class CharacterSpawnPoint : public Component {
public:
    using SpawnPos = ids::CharacterSpawnPoint_SpawnPos;

    void OnCreated() override;

    // Nothing calls these yet.

    // Moves both the object and `position` to exactly `pos`, in world space.
    void SetPosition(Vec3 pos);

    // Tells whether there is no ground within one unit below `position`.
    bool IsFallingPosition() const;

    // The spawn position in world space. It starts 0.4 units above the object. TeamManager takes the object's place
    // instead.
    Vec3 position;

    Quat rotation;

    // True for a spawn point of the player's side.
    bool m_bMyTeam = true;

    SpawnPos m_eSpawnPos = SpawnPos::Spawn1;

    // None means that the point suits fighters of every size.
    CharacterSize m_eCharacterSize = CharacterSize::None;

    FIELDS_OF(CharacterSpawnPoint, Component, m_bMyTeam, m_eSpawnPos, m_eCharacterSize)
};
