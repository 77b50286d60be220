#pragma once
#include "core/ids.h"
#include "data/tables/texts/ConvertStringFormat.h"

#include <array>

// Supplies the values of the placeholders in the texts of skills, items and quests. Set the record first, then format
// its text; the values stay until the next record is set or the game restarts.
class StringProvider {
public:
    static StringProvider& Instance();

    StringProvider(const StringProvider&) = delete;

    // Registers all placeholders. The first use of Instance does so too.
    void initialize();

    // A null skill is ignored. The skill must outlive the texts that name it, as the rows of tables do.
    void SetSkillData(const ISkillData* skill, Fixed64 masteryStatValue);

    // A null item is ignored, and so is an item without a fighter.
    void SetItemData(const ItemProto* item);

    // Formats the text of a quest. The type of its terms decides which of the goal and the values it shows. Nothing
    // calls this yet.
    static std::string GetQuestString(std::string_view nameTag, CompleteTermsType type, int32_t goal,
                                      const std::array<int32_t, 8>& values);

    ConvertString_Character m_convertCharacter;
    ConvertString_Skill m_convertSkill;
    ConvertString_Quest m_convertQuest;
    ConvertString_Item m_convertItem;

private:
    StringProvider() { initialize(); }
};
