#include "data/tables/texts/StringProvider.h"

#include "core/ids/core.h"
#include "core/text/StringFormatter.h"
#include "data/tables/fighters/CharacterTable.h"
#include "data/tables/items/ItemTable.h"
#include "engine/base/Reset.h"

static const bool s_resetsStringProvider = OnReset([] {
    StringProvider& provider = StringProvider::Instance();
    provider.m_convertCharacter = {};
    provider.m_convertSkill = {};
    provider.m_convertQuest = {};
});

StringProvider& StringProvider::Instance()
{
    static StringProvider instance;
    return instance;
}

void StringProvider::initialize()
{
    m_convertSkill.Initialize();
    m_convertQuest.Initialize();
    m_convertItem.Initialize();
    m_convertCharacter.Initialize();
}

void StringProvider::SetSkillData(const ISkillData* skill, Fixed64 masteryStatValue)
{
    if (!skill)
        return;
    m_convertSkill.m_skillData = skill;
    m_convertSkill.m_masteryStatValue = masteryStatValue;
}

void StringProvider::SetItemData(const ItemProto* item)
{
    const CharacterProto* fighter = item ? TableData::CharacterTable::Find(item->characterIndex) : nullptr;
    if (!fighter)
        return;
    m_convertCharacter.m_nameTag = fighter->characterNameTag;
    m_convertCharacter.m_shortNameTag = fighter->characterShortNameTag;
    m_convertCharacter.m_shortGroupNameTag = fighter->characterShortNameTag;
}

// --- Nothing calls these yet ---

// Index 0 stands for any item.
static std::string DonatedItemName(int32_t itemIndex)
{
    if (itemIndex == 0)
        return FormatTag("System.GoodsType.Item.Name");
    const ItemProto* item = TableData::ItemTable::Find(itemIndex);
    return item ? item->name() : std::string();
}

static bool IsEpicMission(CompleteTermsType type)
{
    return static_cast<int32_t>(type) >= 2000 && static_cast<int32_t>(type) <= 2004;
}

std::string StringProvider::GetQuestString(std::string_view nameTag, CompleteTermsType type, int32_t goal,
                                           const std::array<int32_t, 8>& values)
{
    constexpr int32_t ItemDonation = 13;

    // The text may hold placeholders, which the first use registers.
    Instance();
    if (IsEpicMission(type))
        return FormatTag(nameTag, goal) + FormatTag("System.Quest.EpicMission.NoClearTicket");
    switch (type) {
    case CompleteTermsType::UserRank:
    case CompleteTermsType::TeamPower:
    case CompleteTermsType::QuestEventModeClearCheck: return FormatTag(nameTag, values[2]);
    case CompleteTermsType::ProveGrade:
    case CompleteTermsType::AccountStatTotalLevel: return FormatTag(nameTag, values[0]);
    case CompleteTermsType::Guild: return values[0] == 1 ? FormatTag(nameTag) : FormatTag(nameTag, goal);
    case CompleteTermsType::GuildDonation:
        return values[0] == ItemDonation ? FormatTag(nameTag, DonatedItemName(values[1]), goal)
                                         : FormatTag(nameTag, goal);
    case CompleteTermsType::AccountStatCountAndLevel: return FormatTag(nameTag, values[1], values[0]);
    case CompleteTermsType::ImprintStoneLevelEnchantCount:
    case CompleteTermsType::BattleCardAwakenLevelCount: return FormatTag(nameTag, goal, values[0]);
    default: return FormatTag(nameTag, goal);
    }
}
