#include "data/tables/texts/ConvertStringFormat.h"

#include "core/text/Global.h"
#include "core/text/StringFormatter.h"
#include "data/tables/ColumnText.h"
#include "data/tables/fighters/SkillDataExts.h"
#include "data/tables/fighters/SkillProto.h"

static void AddContentTag(std::string_view name, StringFormatter::CustomFormatter formatter)
{
    StringFormatter::Instance().AddCustomFormatter(name, std::move(formatter));
}

void ConvertString_Character::Initialize()
{
    AddContentTag("CharacterName", [this](std::string_view) { return FormatTag(m_nameTag); });
    AddContentTag("CharacterShortName", [this](std::string_view) { return FormatTag(m_shortNameTag); });
    AddContentTag("CharacterGroupName", [this](std::string_view) { return FormatTag(m_shortNameTag); });
    AddContentTag("CharacterGroupShortName", [this](std::string_view) { return FormatTag(m_shortGroupNameTag); });
}

void ConvertString_Skill::Initialize()
{
    const auto add = [this](std::string_view name, auto text) {
        AddContentTag(name, [this, text](std::string_view) {
            return m_skillData ? std::invoke(text, *m_skillData) : std::string();
        });
    };
    add("SkillName", &SkillProto::NameData);
    add("SkillDescription", [](const SkillProto& skill) { return FormatTag(skill.skillDescriptionTag); });
    add("LinkedSkillName", &SkillProto::LinkedSkillName);
    add("DerivedSkill01Name", &SkillProto::DerivedSkill01Name);
    add("DerivedSkill02Name", &SkillProto::DerivedSkill02Name);
    add("ChargingSkill01Name", &SkillProto::ChargingSkill01Name);
    add("ChargingSkill02Name", &SkillProto::ChargingSkill02Name);
    add("AwakenLinkedSkillName", &SkillProto::AwakenLinkedSkillName);
    AddContentTag("SkillDamage", [this](std::string_view format) { return DamageText(format); });
}

// Applies a format such as "*100" to the damage, and keeps two decimals. Dividing by 0 leaves the damage as it is.
static std::string ScaledDamageText(Fixed64 damage, std::string_view format)
{
    const size_t at = format.find_first_of("*+-/");
    if (at == format.npos)
        return core::FormatForPlayer("{0}", damage);

    float number = 0;
    Ombrine::Global::TryParseFloat(TableData::SplitColumn(format.substr(at + 1), ':').front(), number);
    if (format[at] == '*')
        damage *= number;
    else if (format[at] == '+')
        damage += number;
    else if (format[at] == '-')
        damage -= number;
    else
        damage = DivideOr(damage, number, damage);
    return core::FormatForPlayer("{0:0.##}", static_cast<core::Decimal>(damage).Round(2));
}

std::string ConvertString_Skill::DamageText(std::string_view format) const
{
    if (!m_skillData)
        return {};
    const std::string damage = ScaledDamageText(SkillDataExts::CalcSkillDamage(*m_skillData), format);
    if (m_masteryStatValue <= Fixed64::Zero)
        return damage;
    return core::FormatForPlayer("{0:0.###}<color=#ffe589>(+{1:0.###})</color>", damage,
                                 static_cast<float>(m_masteryStatValue));
}

void ConvertString_Quest::Initialize()
{
    AddContentTag("orderNumber", [this](std::string_view) { return std::to_string(m_orderNumber); });
    AddContentTag("Floor", [this](std::string_view) { return m_floor < 1 ? std::string() : std::to_string(m_floor); });

    const auto add = [this](std::string_view name, std::string (*text)(int32_t value)) {
        AddContentTag(name, [this, text](std::string_view format) {
            const int32_t position = TableData::IntOrZero(format);
            if (position < 1 || position > std::ssize(m_completeTermsValues))
                return std::string();
            return text(m_completeTermsValues[position - 1]);
        });
    };
    add("epicstage", [](int32_t value) {
        return FormatTag("System.EpicQuest.EpicMission.String.Exchange.No1.Name", value % 10000 / 100, value % 100);
    });
    for (std::string_view name : {"epicChapter", "epicEpisode"})
        add(name, [](int32_t value) { return std::to_string(value % 1000); });
    for (std::string_view name : {"epicClearTime", "epicCost"})
        add(name, [](int32_t value) { return std::to_string(value); });
}

void ConvertString_Item::Initialize()
{
    AddContentTag("Year", [](std::string_view) { return std::string(); });
}
