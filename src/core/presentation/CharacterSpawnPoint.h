#pragma once
#include "core/ids.h"
#include "engine/Component.h"
#include "engine/Math.h"

// Where a fighter enters the stage.
class CharacterSpawnPoint : public Component {
public:
    using SpawnPos = ids::CharacterSpawnPoint_SpawnPos;

    void OnCreated() override;
    void SetPosition(Vec3 pos);
    bool IsFallingPosition() const; // there is no ground below

    Vec3 position; // a little above the object's own
    Quat rotation;

    bool m_bMyTeam = true; // for the player's side
    SpawnPos m_eSpawnPos = SpawnPos::Spawn1;
    CharacterSize m_eCharacterSize = CharacterSize::None; // None: for all sizes
    FIELDS_OF(CharacterSpawnPoint, Component, m_bMyTeam, m_eSpawnPos, m_eCharacterSize)
};
