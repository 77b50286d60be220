#include "lobby/fighters/UIView_SkillPreview.h"

#include "app/ui/UIManager.h"
#include "app/widgets/RemotePicture.h"
#include "core/ids/fighters.h"
#include "core/text/StringFormatter.h"
#include "data/model/skills/SkillData.h"

REGISTER(UIUnit_SkillPreviewInfo);
REGISTER(UIView_SkillPreview, "V_SkillPreview_canvas");

void UIUnit_SkillPreviewInfo::UpdateContent(const std::shared_ptr<GameData::SkillData>& data)
{
    m_txtName->text = data->Name;
    m_txtActiveSkillType->text = GetActiveSkillTypeText(data->ActiveSkillType);
    for (Graphic* graphic : m_objColorTarget)
        graphic->color = GetActiveSkillTypeColor(data->ActiveSkillType);
    RemotePicture(m_rawThumbnail, data->Thumbnail);
}

std::string UIUnit_SkillPreviewInfo::GetActiveSkillTypeText(ActiveSkillType type)
{
    switch (type) {
    case ActiveSkillType::Finish: return FormatTag("System.V_CharacterSkillEquip.SPECIAL.Name");
    case ActiveSkillType::Ultimate: return FormatTag("System.V_CharacterSkillEquip.ULTIMATE.Name");
    case ActiveSkillType::EscapeSkill:
    case ActiveSkillType::MaxModeSkill: return FormatTag("System.V_CharacterSkillEquip.SUB.Name");
    default: return FormatTag("System.V_CharacterSkillEquip.ACTIVE.Name");
    }
}

Color UIUnit_SkillPreviewInfo::GetActiveSkillTypeColor(ActiveSkillType type) const
{
    return type == ActiveSkillType::Finish || type == ActiveSkillType::Ultimate ? m_colorFinish : m_colorActive;
}

void UIView_SkillPreview::SetSkillList(SkillList skills)
{
    m_skills = std::move(skills);
    m_skillScrollView->SetContents<UIUnit_SkillPreviewInfo>(m_skills);
}

void UIView_SkillPreview::ShowSkillName(std::string skillName)
{
    m_txtSkillName->text = std::move(skillName);

    // Switching the banner off and on starts its animation over.
    m_objSkillName->SetActive(false);
    m_objSkillName->SetActive(true);
}

void UIView_SkillPreview::OnClickPreview(int32_t entry)
{
    m_onClickPreview(m_skills[entry]->Index);
}

void UIView_SkillPreview::OnClickBack()
{
    UIManager::Instance->ChangeUI();
}
