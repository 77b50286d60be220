#include "data/model/skills/Model_SkillPreview.h"

#include "core/ids/account.h"
#include "core/ids/fighters.h"
#include "data/model/account/MyInfo.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/skills/SkillData.h"
#include "data/tables/fighters/SkillTable.h"

int32_t Model_SkillPreview::GetUID(int32_t characterIndex)
{
    // The sum may wrap around.
    const auto account = static_cast<uint32_t>(Hash(MyInfo::Account()->AccountID));
    return static_cast<int32_t>(static_cast<uint32_t>(characterIndex) + account + 20000);
}

void Model_SkillPreview::MakeSkillDataList(const CharacterData::Character& card)
{
    SkillDataList.clear();
    for (int32_t skillIndex : card.SkillIndexes()) {
        const SkillProto* row = TableData::SkillTable::Find(skillIndex);
        if (!row || !IsVisibleSkillData(*row))
            continue;
        const auto root = std::make_shared<GameData::SkillData>(row, true, -1, nullptr, AccountTierGrade::None);
        SkillDataList.push_back(root);
        for (auto& linked : root->GetLinkSkillDataList(nullptr, AccountTierGrade::None))
            SkillDataList.push_back(std::move(linked));
    }
}

bool Model_SkillPreview::IsVisibleSkillData(const SkillProto& skill)
{
    return skill.activeSkillType != ActiveSkillType::EscapeSkill &&
           skill.activeSkillType != ActiveSkillType::MaxModeSkill;
}
