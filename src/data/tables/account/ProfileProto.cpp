#include "data/tables/account/ProfileProto.h"

#include "core/text/MonthName.h"
#include "core/text/StringFormatter.h"

namespace TAV::Table::Protocol {
std::string ProfileProto::Sex() const
{
    return FormatTag(sexTag);
}

std::string ProfileProto::FightStyle() const
{
    return FormatTag(fightStyleTag);
}

std::string ProfileProto::Homeland() const
{
    return FormatTag(homelandTag);
}

std::string ProfileProto::BloodType() const
{
    return FormatTag(bloodTypeTag);
}

std::string ProfileProto::Hobby() const
{
    return FormatTag(hobbyTag);
}

std::string ProfileProto::Birthday() const
{
    return FormatTag(birthdayTag, birthdayMonth, birthdayDay, MonthName(birthdayMonth));
}

std::string ProfileProto::Height() const
{
    return FormatTag(heightTag, height);
}

std::string ProfileProto::Weight() const
{
    return FormatTag(weightTag, weight);
}

// --- Nothing calls these yet ---

std::string ProfileProto::FighterName() const
{
    return FormatTag(fighterNameMainTag);
}

std::string ProfileProto::FighterNameEng() const
{
    return FormatTag(fighterNameEngTag);
}
} // namespace TAV::Table::Protocol
