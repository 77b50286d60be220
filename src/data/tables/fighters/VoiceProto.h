#pragma once
#include "core/text/StringDefine.h"
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// What a fighter says outside of fights. Nothing reads these rows yet.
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

    // Nothing calls these yet.

    // These are the paths of the columns, completed with the folder of the country.
    std::string FighterExpUpNormalVoice() const
    {
        return StringDefine::GetResourcePathByCountry(outGameVoiceFighterExpUpNormal);
    }

    std::string FighterExpUpGreatVoice() const
    {
        return StringDefine::GetResourcePathByCountry(outGameVoiceFighterExpUpGreat);
    }

    std::string FighterExpUpGreatestVoice() const
    {
        return StringDefine::GetResourcePathByCountry(outGameVoiceFighterExpUpGreatest);
    }

    std::string FighterEvolutionVoice() const
    {
        return StringDefine::GetResourcePathByCountry(outGameVoiceFighterEvolution);
    }

    std::string FighterPresentBadVoice() const
    {
        return StringDefine::GetResourcePathByCountry(outGameVoicePresentBad);
    }

    std::string FighterPresentNormalVoice() const
    {
        return StringDefine::GetResourcePathByCountry(outGameVoicePresentNormal);
    }

    std::string FighterPresentGoodVoice() const
    {
        return StringDefine::GetResourcePathByCountry(outGameVoicePresentGood);
    }

    std::string SpineTouchVoice01() const { return StringDefine::GetResourcePathByCountry(outGameVoiceSpineTouch01); }

    std::string SpineTouchVoice02() const { return StringDefine::GetResourcePathByCountry(outGameVoiceSpineTouch02); }

    std::string AffectionLevelUpVoice01() const
    {
        return StringDefine::GetResourcePathByCountry(outGameVoiceAffectionLevelup01);
    }

    std::string AffectionLevelUpVoice02() const
    {
        return StringDefine::GetResourcePathByCountry(outGameVoiceAffectionLevelup02);
    }

    std::string AffectionLevelUpVoice03() const
    {
        return StringDefine::GetResourcePathByCountry(outGameVoiceAffectionLevelup03);
    }

    std::string AffectionLevelUpVoice04() const
    {
        return StringDefine::GetResourcePathByCountry(outGameVoiceAffectionLevelup04);
    }

    // Empty columns are left out.
    std::vector<std::string> OutGameVoicesLobby() const;

    std::string RandomSpineTouchVoice() const;

    // Each of the four voices serves five levels; beyond level 20 the first is heard again.
    std::string AffectionVoice(int32_t affectionLevel) const;

    // Appends the completed path of a voice, unless the voice is empty.
    static void AddVoice(std::vector<std::string>& list, std::string_view voice);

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
