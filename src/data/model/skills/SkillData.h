#pragma once
#include "core/ids.h"
#include "data/tables/Fwd.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

class FighterMasteryPassiveData;

namespace CharacterData {
class Character;
}

namespace GameData {
// A skill as the fighter screens and the skill preview show it, with the fighter's mastery bonus worked into its texts.
class SkillData {
public:
    // `rootSkillIndex` counts only for a skill that is not a root itself. Without a card, or with the grade None, the
    // texts show no bonus.
    SkillData(const SkillProto* skillData, bool isRootSkill, int32_t rootSkillIndex,
              const CharacterData::Character* character, AccountTierGrade applyGrade);

    // Describes a mastery passive in the shape of a skill, so that it can stand in the same list.
    explicit SkillData(const FighterMasteryPassiveData& masteryPassiveData);

    // Returns the derived follow-ups, or the two end stages of a charging skill.
    std::vector<std::shared_ptr<SkillData>> GetLinkSkillDataList(const CharacterData::Character* character,
                                                                 AccountTierGrade applyGrade) const;

    // Empty when the kind has no icon.
    std::string_view SkillKindSpriteName() const;

    bool IsLinkDrivedSkill() const;
    bool IsLinkChargingSkill() const;

    void SetShowToolTipCallback(std::function<void(const SkillData&)> callback)
    {
        ShowToolTipCallback = std::move(callback);
    }

    // Names the button that casts the skill: special, ultimate, sub or active. Nothing calls this yet.
    std::string GetActiveSkillTypeString() const;

    // Nothing calls these yet.
    bool HasLinkSkill() const { return IsLinkDrivedSkill() || IsLinkChargingSkill(); }

    void SetShowLinkSkillFlag(bool flag) { IsShowLinkSkill = flag; }

    int32_t Index = 0;

    // Null for a mastery passive.
    const SkillProto* SkillTable = nullptr;

    std::string Name;
    std::string Desc;

    // Empty when the skill does no damage.
    std::string DescDamageOnly;

    std::string Thumbnail;
    int32_t UseRagePointCount = 0;
    float CoolTime = 0; // seconds

    // Empty when there is no cool time.
    std::string CoolTimeString;

    ::SkillKindType SkillKindType{};
    ::ActiveSkillType ActiveSkillType{};
    std::string ActiveSkillTypeString;
    bool IsShowToolTip = false;
    bool IsShowLinkSkill = false;
    bool IsRootSkill = false;
    std::function<void(const SkillData&)> ShowToolTipCallback;
};
} // namespace GameData
