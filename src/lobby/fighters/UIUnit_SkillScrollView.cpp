#include "lobby/fighters/UIUnit_SkillScrollView.h"

#include "app/ui/Then.h"
#include "app/widgets/RemotePicture.h"
#include "core/scene/CanvasExts.h"
#include "core/text/StringDefine.h"
#include "core/text/StringFormatter.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/mastery/FighterMasteryData.h"
#include "data/model/skills/SkillData.h"
#include "data/tables/fighters/CharacterSkillSetProto.h"
#include "data/tables/fighters/SkillTable.h"
#include "engine/scene/Transform.h"
#include "lobby/fighters/AppliedTierGrade.h"

REGISTER(UIUnit_FighterSkillInfo);
REGISTER(UIUnit_SkillScrollView);

static void ShowSkillKind(Image* image, const GameData::SkillData& skill)
{
    const std::string sprite(skill.SkillKindSpriteName());
    image->object->SetActive(!sprite.empty());
    if (!sprite.empty())
        CanvasExts::SafeSetSprite(image, StringDefine::CanvasAtlas_FighterInfo, sprite);
}

static void ShowCoolTime(Text* label, const GameData::SkillData& skill)
{
    label->text = skill.CoolTimeString;
    label->object->SetActive(!skill.CoolTimeString.empty());
}

// The combo comes first, then the skills in the order of their slots.
static std::vector<const SkillProto*> ListedSkillRows(const CharacterData::Character& card)
{
    std::vector<const SkillProto*> rows;
    if (const CharacterSkillSetProto* skillSet = card.SkillSet())
        rows.push_back(TableData::SkillTable::FindByString(skillSet->combo1IndexString));
    for (const int32_t index : card.SkillIndexes())
        rows.push_back(TableData::SkillTable::Find(index));
    std::erase(rows, nullptr);
    return rows;
}

void UIUnit_FighterSkillInfo::UpdateContent(const std::shared_ptr<GameData::SkillData>& data)
{
    m_data = data;
    m_txtName->text = data->Name;
    m_txtSkillType->text = data->ActiveSkillTypeString;
    m_txtDamage->text = data->DescDamageOnly;
    m_txtRagePoint->object->SetActive(data->UseRagePointCount > 0);
    m_txtRagePoint->text = FormatTag("System.Corvane.SkillList.PG.Text1.Name", data->UseRagePointCount);
    ShowCoolTime(m_txtCooltime, *data);
    RemotePicture(m_rawThumbnail, data->Thumbnail);
    ShowSkillKind(m_imgAttackType, *data);
    m_root->transform->SetLocalScale(data->IsRootSkill ? Vec3{1, 1, 1} : m_scaleValue);
    m_root->transform->SetLocalPosition(data->IsRootSkill ? Vec3{} : m_moveValue);
    m_objToolTipButton->SetActive(data->IsShowToolTip && data->ShowToolTipCallback);
}

void UIUnit_FighterSkillInfo::OnClickActionDescription()
{
    if (m_data && m_data->ShowToolTipCallback)
        m_data->ShowToolTipCallback(*m_data);
}

void UIUnit_SkillScrollView::Prepare(const CharacterData::Character& card)
{
    m_scrollView->SetContents<UIUnit_FighterSkillInfo>(ListSkills(card));
    m_scrollView->JumpTo(0);
    OnClickCloseToolTip();
}

std::vector<std::shared_ptr<GameData::SkillData>> UIUnit_SkillScrollView::ListSkills(
    const CharacterData::Character& card)
{
    using GameData::SkillData;
    const Then<const SkillData&> explain{this, [this](const SkillData& skill) { ShowToolTip(skill); }};
    const AccountTierGrade grade = AppliedTierGrade();

    std::vector<std::shared_ptr<SkillData>> skills;
    for (const SkillProto* row : ListedSkillRows(card)) {
        const auto root = std::make_shared<SkillData>(row, true, -1, &card, grade);
        root->SetShowToolTipCallback(explain);
        skills.push_back(root);
        for (auto& linked : root->GetLinkSkillDataList(&card, grade))
            skills.push_back(std::move(linked));
    }
    if (card.MasteryData && card.MasteryData->IsEquipedPassive())
        if (const auto passive = card.MasteryData->GetEquipedPassiveData())
            skills.emplace_back(std::make_shared<SkillData>(*passive))->SetShowToolTipCallback(explain);
    return skills;
}

void UIUnit_SkillScrollView::ShowToolTip(const GameData::SkillData& data)
{
    if (!data.IsShowToolTip)
        return;

    // The tag "1" stands for the skill's own description.
    const bool hasOwnText = !data.SkillTable || data.SkillTable->skillActionTypeDescriptionTag == "1";
    m_txActionDescToolTip->text = hasOwnText ? data.Desc : FormatTag(data.SkillTable->skillActionTypeDescriptionTag);
    m_txtToolTipSkillName->text = data.Name;
    ShowSkillKind(m_imgToolTipSkillAttackType, data);
    ShowCoolTime(m_txtToolTipSkillCooltime, data);
    m_objActionDescToolTip->SetActive(true);
}
