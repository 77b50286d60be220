// The two fighters of the skill preview.
#include "battle/combat/managers/CharacterManager.h"
#include "battle/entities/base/CharacterInitializer.h"
#include "battle/entities/fighter/Character.h"
#include "battle/entities/fighter/Team.h"
#include "core/ids/battle.h"
#include "data/model/account/MyInfo.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/skills/Model_SkillPreview.h"
#include "data/tables/fighters/CharacterRevisionTable.h"
#include "engine/scene/SceneObject.h"

// Builds a fighter of the local account from a new card of the latest revision, under the id that GetUID gives.
template <class Initializer>
static Character* CreatePreviewFighter(int32_t characterIndex)
{
    constexpr int32_t revision = TableData::CharacterRevisionTable::Latest;
    return CharacterManager::Instance()->CreateCharacter<Initializer>(
        std::make_shared<DBData::Acount>(*MyInfo::Account()),
        std::make_shared<CharacterData::Character>(characterIndex, revision),
        Model_SkillPreview::GetUID(characterIndex), revision);
}

static void MakeUnbeatable(Character& fighter)
{
    fighter.ResetStats();
    fighter.SetCurrentHP(100);
    fighter.limitMinimumHp = 1;
}

void Model_SkillPreview::CreateMyCharacter(int32_t characterIndex)
{
    MyCharacter = CreatePreviewFighter<CharacterInitializer_Preview>(characterIndex);
    if (!MyCharacter)
        return;
    Team* team = CreateTeam(EntityType::Team);
    team->AddTeamCharacter(MyCharacter, true);
    team->SetGroup(EntityID(EntityType::Group, 0).value());
    MyCharacter->SetTeam(team);
    MakeUnbeatable(*MyCharacter);
}

void Model_SkillPreview::CreateOtherCharacter(int32_t characterIndex)
{
    OtherCharacter = CreatePreviewFighter<CharacterInitializer_Preview_Enemy>(characterIndex);
    if (OtherCharacter)
        MakeUnbeatable(*OtherCharacter);
}

Ref<Team> Model_SkillPreview::CreateTeam(EntityType type)
{
    return SceneObject::Create(std::string(NameOf(type)))->Add<Team>();
}
