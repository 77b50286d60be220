#include "battle/ui/hud/UIUnit_SpecialSkill.h"

#include "app/widgets/SpineManager.h"
#include "app/widgets/UITextureLoader.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/actor/Actor.h"
#include "core/scene/CanvasExts.h"
#include "core/scene/EngineExts.h"
#include "core/text/StringDefine.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/tables/fighters/CharacterProto.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

REGISTER(UIUnit_SpecialSkill);

void UIUnit_SpecialSkill::ShowUI()
{
    CanvasExts::SafeSetTextureColor(m_rawCharacterShadow, {0, 0, 0, 1});
    SetSkillName();
    SetCharacter();
}

void UIUnit_SpecialSkill::SetSkillName()
{
    if (!MySkill)
        return;
    const std::string name = MySkill->SkillName();
    CanvasExts::SafeSetText(m_txtSkillName, name);
    CanvasExts::SafeSetText(m_txtSkillNames, name);
}

void UIUnit_SpecialSkill::SetCharacter()
{
    const std::array<RawImage*, 2> pictures = {m_rawCharacter, m_rawCharacterShadow};
    EngineExts::SafeSetActive(m_spineManager, false);
    EngineExts::SafeSetActive(pictures, false);
    const auto* card = Owner ? Owner->CharacterData() : nullptr;
    const auto* row = card ? card->CharacterTableData : nullptr;
    if (!row)
        return;
    if (m_spineManager) {
        m_spineManager->SetActive(true);
        m_spineManager->SetCharacterAsync(row->templateSpineBundleName(), row->templateSpineAssetName(), "",
                                          "animation", true, true);
        return;
    }

    const std::string thumbnail = row->ThumbnailMiddle().empty() ? row->ThumbnailBig() : row->ThumbnailMiddle();
    const std::string path = StringDefine::ConvertThumbnail_ByPreset(thumbnail, Owner->GetModelPresetIndex());
    for (RawImage* picture : pictures) {
        if (!picture)
            continue;
        picture->object->SetActive(true);
        if (MySkill && MySkill->IsUltimateSkill())
            picture->transform->SetLocalPosition({row->ultimateSkillTexturePosX, row->ultimateSkillTexturePosY, 0});
        UITextureLoader::StartLoad(picture, path, OnLoadComplete);
    }
}

void UIUnit_SpecialSkill::OnLoadComplete(RawImage* image, bool success)
{
    EngineExts::SafeSetActive(image, success);
}

// --- Nothing calls these yet ---

void UIUnit_SpecialSkill::Hide()
{
    object->SetActive(false);
}
