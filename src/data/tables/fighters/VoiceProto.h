#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// What a fighter says outside of fights.
struct VoiceProto {
    int32_t voiceIndex = 0;
    int32_t characterType = 0;
    std::string outGameVoiceLobby01;
    std::string outGameVoiceLobby02;
    std::string outGameVoiceLobby03;
    std::string outGameVoiceLobby04;
    std::string outGameVoiceLobby05;
    std::string outGameVoiceFighterExpUpNormal;
    std::string outGameVoiceFighterExpUpGreat;
    std::string outGameVoiceFighterExpUpGreatest;
    std::string outGameVoiceFighterEvolution;
    std::string outGameVoiceFighterLimitbreak;
    std::string outGameVoicePresentBad;
    std::string outGameVoicePresentNormal;
    std::string outGameVoicePresentGood;
    std::string outGameVoiceAffectionLevelup01;
    std::string outGameVoiceAffectionLevelup02;
    std::string outGameVoiceAffectionLevelup03;
    std::string outGameVoiceAffectionLevelup04;
    std::string outGameVoiceSpineTouch01;
    std::string outGameVoiceSpineTouch02;

    int32_t index() const { return voiceIndex; }

    FIELDS(VoiceProto, (2, voiceIndex), (3, characterType), (4, outGameVoiceLobby01), (5, outGameVoiceLobby02),
           (6, outGameVoiceLobby03), (7, outGameVoiceLobby04), (8, outGameVoiceLobby05),
           (9, outGameVoiceFighterExpUpNormal), (10, outGameVoiceFighterExpUpGreat),
           (11, outGameVoiceFighterExpUpGreatest), (12, outGameVoiceFighterEvolution),
           (13, outGameVoiceFighterLimitbreak), (14, outGameVoicePresentBad), (15, outGameVoicePresentNormal),
           (16, outGameVoicePresentGood), (17, outGameVoiceAffectionLevelup01), (18, outGameVoiceAffectionLevelup02),
           (19, outGameVoiceAffectionLevelup03), (20, outGameVoiceAffectionLevelup04), (21, outGameVoiceSpineTouch01),
           (22, outGameVoiceSpineTouch02))
};
} // namespace TAV::Table::Protocol
