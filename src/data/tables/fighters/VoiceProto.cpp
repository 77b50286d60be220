#include "data/tables/fighters/VoiceProto.h"

#include "engine/math/Random.h"

#include <cstdlib>

namespace TAV::Table::Protocol {
// --- Nothing calls these yet ---

void VoiceProto::AddVoice(std::vector<std::string>& list, std::string_view voice)
{
    if (!voice.empty())
        list.push_back(StringDefine::GetResourcePathByCountry(voice));
}

std::vector<std::string> VoiceProto::OutGameVoicesLobby() const
{
    std::vector<std::string> voices;
    AddVoice(voices, outGameVoiceLobby01);
    AddVoice(voices, outGameVoiceLobby02);
    AddVoice(voices, outGameVoiceLobby03);
    AddVoice(voices, outGameVoiceLobby04);
    AddVoice(voices, outGameVoiceLobby05);
    return voices;
}

std::string VoiceProto::RandomSpineTouchVoice() const
{
    return Random::Show.Range(0, 2) == 1 ? SpineTouchVoice02() : SpineTouchVoice01();
}

std::string VoiceProto::AffectionVoice(int32_t affectionLevel) const
{
    switch (std::abs(int64_t{affectionLevel} - 1) / 5) {
    case 1: return AffectionLevelUpVoice02();
    case 2: return AffectionLevelUpVoice03();
    case 3: return AffectionLevelUpVoice04();
    default: return AffectionLevelUpVoice01();
    }
}
} // namespace TAV::Table::Protocol
