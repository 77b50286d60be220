#include "data/tables/fighters/CharacterProto.h"

#include "app/sound/SoundManager.h"
#include "assets/Utility.h"
#include "core/ids/fighters.h"
#include "core/scene/EngineExts.h"
#include "data/tables/ColumnText.h"
#include "data/tables/fighters/ActorVoiceExts.h"
#include "engine/audio/Audio.h"

namespace TAV::Table::Protocol {
std::string CharacterProto::templateSpineAssetName() const
{
    return AssetBundles::Utility::GetAssetName(templateSpineFullPath());
}

std::string CharacterProto::templateSpineBundleName() const
{
    return AssetBundles::Utility::GetAssetBundleName(templateSpineFullPath());
}

std::vector<std::string_view> CharacterProto::attributes() const
{
    if (attribute.empty())
        return {};
    return TableData::SplitColumn(attribute, ',');
}

static std::vector<GameData::ActorSoundData> CompleteVoicePaths(std::vector<GameData::ActorSoundData> voices)
{
    for (GameData::ActorSoundData& voice : voices)
        voice.Voice = StringDefine::GetResourcePathByCountry(voice.Voice);
    return voices;
}

std::vector<GameData::ActorSoundData> CharacterProto::DamageVoices() const
{
    return CompleteVoicePaths(TableData::ActorVoiceExts::CreateList({
        {damageVoice01, damageVoiceRate01},
        {damageVoice02, damageVoiceRate02},
        {damageVoice03, damageVoiceRate03},
        {damageVoice04, damageVoiceRate04},
        {damageVoice05, damageVoiceRate05},
    }));
}

std::vector<GameData::ActorSoundData> CharacterProto::DeadVoices() const
{
    return CompleteVoicePaths(TableData::ActorVoiceExts::CreateList({
        {deadVoice01, deadVoiceRate01},
        {deadVoice02, deadVoiceRate02},
        {deadVoice03, deadVoiceRate03},
        {deadVoice04, deadVoiceRate04},
        {deadVoice05, deadVoiceRate05},
    }));
}

std::vector<GameData::ActorSoundData> CharacterProto::FloatStartVoices() const
{
    return CompleteVoicePaths(TableData::ActorVoiceExts::CreateList({
        {floatVoice01, floatVoiceRate01},
        {floatVoice02, floatVoiceRate02},
        {floatVoice03, floatVoiceRate03},
        {floatVoice04, floatVoiceRate04},
        {floatVoice05, floatVoiceRate05},
    }));
}

std::vector<GameData::ActorSoundData> CharacterProto::KnockBackVoices() const
{
    return CompleteVoicePaths(TableData::ActorVoiceExts::CreateList({
        {knockBackVoice01, knockBackVoiceRate01},
        {knockBackVoice02, knockBackVoiceRate02},
        {knockBackVoice03, knockBackVoiceRate03},
        {knockBackVoice04, knockBackVoiceRate04},
        {knockBackVoice05, knockBackVoiceRate05},
    }));
}

std::vector<GameData::ActorSoundData> CharacterProto::KnockDownVoices() const
{
    return CompleteVoicePaths(TableData::ActorVoiceExts::CreateList({
        {knockDownVoice01, knockDownRate01},
        {knockDownVoice02, knockDownRate02},
        {knockDownVoice03, knockDownRate03},
        {knockDownVoice04, knockDownRate04},
        {knockDownVoice05, knockDownRate05},
    }));
}

static void PresentFighter(const std::string& voice, AudioSource* source, float delay)
{
    if (source)
        source->Stop();
    SoundManager::Instance()->PlaySound(voice, 1, delay, source);
}

void CharacterProto::PlayGetCharacterSound01(AudioSource* source, float delay) const
{
    PresentFighter(GetCharacterSound01(), source, delay);
}

// --- Nothing calls these yet ---

std::string CharacterProto::templateSpineBgAssetName() const
{
    return AssetBundles::Utility::GetAssetName(templateSpineBgFullPath());
}

std::string CharacterProto::templateSpineBgBundleName() const
{
    return AssetBundles::Utility::GetAssetBundleName(templateSpineBgFullPath());
}

CharacterYearCategory CharacterProto::YearCategory() const
{
    constexpr auto second = static_cast<CharacterYearCategory>(2);
    return yearCategory == CharacterYearCategory::COLLABO ? second : yearCategory;
}

Vec3 CharacterProto::WingOffSet() const
{
    return EngineExts::Parse(wingOffSet);
}

Vec3 CharacterProto::WingRotation() const
{
    return EngineExts::Parse(wingRotation);
}

void CharacterProto::PlayGetCharacterSound02(AudioSource* source, float delay) const
{
    PresentFighter(GetCharacterSound02(), source, delay);
}
} // namespace TAV::Table::Protocol
