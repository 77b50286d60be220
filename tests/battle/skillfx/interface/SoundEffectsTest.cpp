#include "app/sound/SoundManager.h"
#include "battle/skillfx/interface/SoundEffects.h"
#include "core/ids/settings.h"
#include "engine/scene/SceneObject.h"
#include "engine/system/Application.h"

#include <gtest/gtest.h>

TEST(SoundEffects, TheMusicGetsItsVolumeBackWhenTheBattleIsLeft)
{
    SkillEffectVolumeControlBGM* effect = SceneObject::Create("Effect")->Add<SkillEffectVolumeControlBGM>();
    effect->m_volume = 0.2f;
    effect->m_duration = 3;
    effect->StartEffect();
    EXPECT_TRUE(SoundManager::Instance()->IsChangedVolume(SettingType::BGM));
    Destroy(effect->object);
    Application::Step();
    EXPECT_FALSE(SoundManager::Instance()->IsChangedVolume(SettingType::BGM));
}
