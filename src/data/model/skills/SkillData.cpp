#include "data/model/skills/SkillData.h"

#include "core/ids/account.h"
#include "core/ids/fighters.h"
#include "core/math/FloatCompare.h"
#include "core/text/StringFormatter.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/mastery/FighterMasteryData.h"
#include "data/model/mastery/FighterMasteryPassiveData.h"
#include "data/tables/fighters/CharacterSkillSetProto.h"
#include "data/tables/fighters/SkillDataExts.h"
#include "data/tables/fighters/SkillTable.h"

namespace GameData {
// What the skill gets of the bonus that its slot has. It shares that with a derived follow-up, and where two follow,
// they share the second half.
static Fixed64 ShareOfBonus(const SkillData& skill, int32_t rootIndex)
{
    if (skill.ActiveSkillType == ActiveSkillType::Derived) {
        const SkillProto* root = TableData::SkillTable::Find(rootIndex);
        const SkillProto* second = root ? TableData::SkillTable::Find(root->linkedSkillIndex) : nullptr;
        return second && second->activeSkillType == ActiveSkillType::Derived ? 0.25f : 0.5f;
    }
    return skill.IsRootSkill && skill.IsLinkDrivedSkill() ? 0.5f : 1;
}

// The mastery bonus to a skill's damage, in per cent.
static Fixed64 MasteryBonusOf(const SkillData& skill, int32_t rootIndex, const CharacterData::Character* card,
                              AccountTierGrade grade)
{
    if (!card || !card->MasteryData || !card->SkillSet() || grade <= AccountTierGrade::None)
        return 0;
    const FighterMasteryData& mastery = *card->MasteryData;

    // The combo has no slot.
    if (skill.SkillKindType == SkillKindType::Combo)
        return mastery.GetDisplayValue(FighterMasteryStatSlotType::Damage_Combo, grade);
    const TableData::SkillSetInfo entry = card->SkillSet()->Item(rootIndex);
    if (!entry.IsAssigned())
        return 0;
    return mastery.GetDisplayValue(mastery.GetStatSlotType(entry.slotType), grade) * ShareOfBonus(skill, rootIndex);
}

static std::string DamageLine(Fixed64 damage, Fixed64 bonus)
{
    if (damage <= 0)
        return {};
    const std::string amount =
        bonus <= 0 ? core::FormatForPlayer("{0:0.###}", float(damage))
                   : core::FormatForPlayer("{0:0.###}<color=#FFE589>(+{1:0.###})</color>", float(damage), float(bonus));
    return FormatTag("System.Corvane.SkillList.DMG.Text1.Name", amount);
}

SkillData::SkillData(const SkillProto* skillData, bool isRootSkill, int32_t rootSkillIndex,
                     const CharacterData::Character* character, AccountTierGrade applyGrade)
    : Index(skillData->index()), SkillTable(skillData), Name(skillData->NameData()), Thumbnail(skillData->iconPath),
      UseRagePointCount(skillData->UseRagePointCount()), CoolTime(float(SkillDataExts::GetCoolTime(*skillData))),
      SkillKindType(static_cast<::SkillKindType>(skillData->activeSkillKind)),
      ActiveSkillType(skillData->activeSkillType), ActiveSkillTypeString(skillData->TypeName()),
      IsRootSkill(isRootSkill)
{
    if (FloatCompare::GreaterThan(CoolTime, 0))
        CoolTimeString = core::FormatForPlayer("{0:0.#}s", CoolTime);
    const std::string& toolTip = skillData->skillActionTypeDescriptionTag;
    IsShowToolTip = !toolTip.empty() && toolTip != "0";

    const Fixed64 bonus = MasteryBonusOf(*this, isRootSkill ? Index : rootSkillIndex, character, applyGrade);
    Desc = TableData::SkillTable::GetSkillDescription(*skillData, bonus);
    DescDamageOnly = DamageLine(SkillDataExts::CalcSkillDamage(*skillData) * 100, bonus);
}

SkillData::SkillData(const FighterMasteryPassiveData& masteryPassiveData)
    : Name(masteryPassiveData.Name()), Desc(masteryPassiveData.Desc()), Thumbnail(masteryPassiveData.Thumbnail()),
      SkillKindType(SkillKindType::Buff), ActiveSkillTypeString(FormatTag("System.SkillType.MasteryPassive.Name")),
      IsShowToolTip(true), IsRootSkill(true)
{}

std::vector<std::shared_ptr<SkillData>> SkillData::GetLinkSkillDataList(const CharacterData::Character* character,
                                                                        AccountTierGrade applyGrade) const
{
    std::vector<std::shared_ptr<SkillData>> linked;
    const auto add = [&](const SkillProto* row) {
        if (row)
            linked.push_back(std::make_shared<SkillData>(row, false, Index, character, applyGrade));
    };
    if (IsLinkDrivedSkill()) {
        add(TableData::SkillTable::Find(SkillTable->linkedSkillIndex));
        add(TableData::SkillTable::Find(SkillTable->derivedSkillIndex1));
    } else if (IsLinkChargingSkill()) {
        add(TableData::SkillTable::FindChargingSkill(Index, ChargingSkillType::End1));
        add(TableData::SkillTable::FindChargingSkill(Index, ChargingSkillType::End2));
    }
    return linked;
}

std::string_view SkillData::SkillKindSpriteName() const
{
    switch (SkillKindType) {
    case SkillKindType::Combo:
    case SkillKindType::Hit: return "Icon_FighterType_Attack";
    case SkillKindType::Blast: return "Icon_FighterType_Longwind";
    case SkillKindType::Catch: return "Icon_FighterType_Catch";
    case SkillKindType::Buff: return "Icon_FighterType_Buff";
    case SkillKindType::Charging: return "Icon_FighterType_Charging";
    default: return {};
    }
}

bool SkillData::IsLinkDrivedSkill() const
{
    return SkillTable && SkillTable->derivedSkillIndex1 > 0;
}

bool SkillData::IsLinkChargingSkill() const
{
    return SkillTable && SkillTable->skillActionType == SkillActionType::Charging;
}

// --- Nothing calls these yet ---

std::string SkillData::GetActiveSkillTypeString() const
{
    switch (ActiveSkillType) {
    case ActiveSkillType::Finish: return FormatTag("System.V_CharacterSkillEquip.SPECIAL.Name");
    case ActiveSkillType::Ultimate: return FormatTag("System.V_CharacterSkillEquip.ULTIMATE.Name");
    case ActiveSkillType::EscapeSkill:
    case ActiveSkillType::MaxModeSkill: return FormatTag("System.V_CharacterSkillEquip.SUB.Name");
    default: return FormatTag("System.V_CharacterSkillEquip.ACTIVE.Name");
    }
}
} // namespace GameData
