#pragma once
#include "core/ids.h"
#include "data/tables/Fwd.h"
#include "engine/base/Object.h"

#include <memory>
#include <vector>

class Character;
class Team;

namespace CharacterData {
class Character;
}

namespace GameData {
class SkillData;
}

// The state of the skill preview, where one fighter shows its skills against a dummy. The fighters that the model
// builds belong to the scene.
class Model_SkillPreview {
public:
    explicit Model_SkillPreview(int32_t characterIndex) : CharacterIndex(characterIndex) {}

    // The dummy is never the previewed fighter.
    int32_t OtherCharacterIndex() const { return CharacterIndex == 1 ? 2 : 1; }

    // These set MyCharacter and OtherCharacter, to null when the fighter's template isn't loaded. Neither fighter can
    // be knocked out.
    void CreateMyCharacter(int32_t characterIndex);
    void CreateOtherCharacter(int32_t characterIndex);

    static Ref<Team> CreateTeam(EntityType type);

    // The `uid` with which CharacterManager creates a preview fighter. Its EntityID is another number.
    static int32_t GetUID(int32_t characterIndex);

    // Lists the card's visible skills in slot order, each followed by its linked skills.
    void MakeSkillDataList(const CharacterData::Character& card);

    static bool IsVisibleSkillData(const SkillProto& skill);

    int32_t CharacterIndex = 0;
    Ref<Character> MyCharacter;
    Ref<Character> OtherCharacter;
    std::vector<std::shared_ptr<GameData::SkillData>> SkillDataList;
};
