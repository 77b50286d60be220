#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// What the profile page tells about a fighter. Nothing reads importantThingTag and the names.
struct ProfileProto {
    int32_t profileIndex = 0;
    std::string profileIndexString;
    std::string sexTag;
    std::string fightStyleTag;
    std::string birthdayTag;
    std::string homelandTag;
    std::string heightTag;
    std::string weightTag;
    std::string bloodTypeTag;
    std::string hobbyTag;
    std::string importantThingTag;
    std::string fighterNameMainTag;
    std::string fighterNameEngTag;
    int32_t birthdayMonth = 0;
    int32_t birthdayDay = 0;
    int32_t height = 0;
    int32_t weight = 0;

    int32_t index() const { return profileIndex; }

    std::string Sex() const;
    std::string FightStyle() const;
    std::string Homeland() const;
    std::string BloodType() const;
    std::string Hobby() const;
    std::string Birthday() const;
    std::string Height() const;
    std::string Weight() const;

    // Nothing calls these yet.
    std::string FighterName() const;
    std::string FighterNameEng() const;

    FIELDS(ProfileProto, (2, profileIndex), (3, profileIndexString), (4, sexTag), (5, fightStyleTag), (6, birthdayTag),
           (7, homelandTag), (8, heightTag), (9, weightTag), (10, bloodTypeTag), (12, hobbyTag),
           (15, importantThingTag), (17, fighterNameMainTag), (18, fighterNameEngTag), (19, birthdayMonth),
           (20, birthdayDay), (21, height), (22, weight))
};
} // namespace TAV::Table::Protocol
