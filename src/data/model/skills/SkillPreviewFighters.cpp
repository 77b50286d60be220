#include "core/diagnostics/NotBuilt.h"
#include "data/model/skills/Model_SkillPreview.h"

void Model_SkillPreview::CreateMyCharacter(int32_t)
{
    return NotBuilt("Model_SkillPreview::CreateMyCharacter");
}

void Model_SkillPreview::CreateOtherCharacter(int32_t)
{
    return NotBuilt("Model_SkillPreview::CreateOtherCharacter");
}

Ref<Team> Model_SkillPreview::CreateTeam(EntityType)
{
    return NotBuilt("Model_SkillPreview::CreateTeam", Ref<Team>());
}
