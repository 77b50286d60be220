#include "data/model/cosmetics/LobbyCosmetics.h"

#include "assets/Utility.h"
#include "core/text/StringDefine.h"
#include "core/text/StringFormatter.h"
#include "data/tables/account/LobbyBGMProto.h"
#include "data/tables/account/LobbyFighterBGProto.h"
#include "data/tables/account/LobbyFighterProto.h"
#include "data/tables/account/LobbyFighterVoiceProto.h"

template <class Row>
static std::string NameOrNotInUse(const Row* row)
{
    std::string name = row ? row->Name() : "";
    return name.empty() ? FormatTag("System.Corvane.LobbyFighter.Button.NoUse.Name") : name;
}

int32_t LobbyFighterData::Index() const
{
    return TableData ? TableData->index() : 0;
}

std::string LobbyFighterData::Name() const
{
    return TableData ? TableData->Name() : "";
}

std::string LobbyFighterData::Thumbnail() const
{
    return TableData ? TableData->lobbyFighterThumbnail : "";
}

int32_t LobbyFighterData::BGGroup() const
{
    return TableData ? TableData->usableBGGroup : 0;
}

int32_t LobbyFighterData::VoiceGroup() const
{
    return TableData ? TableData->usableVoiceGroup : 0;
}

std::string LobbyFighterData::FullPath() const
{
    return TableData ? StringDefine::GetResourcePathByCountry(TableData->lobbyFighterSpine) : "";
}

std::string LobbyFighterData::AssetName() const
{
    return AssetBundles::Utility::GetAssetName(FullPath());
}

std::string LobbyFighterData::BundleName() const
{
    return AssetBundles::Utility::GetAssetBundleName(FullPath());
}

int32_t LobbyFighterBGData::Index() const
{
    return TableData ? TableData->index() : 0;
}

std::string LobbyFighterBGData::Name() const
{
    return NameOrNotInUse(TableData);
}

std::string LobbyFighterBGData::Thumbnail() const
{
    return TableData ? TableData->lobbyFighterBGThumbnail : "";
}

int32_t LobbyFighterBGData::Group() const
{
    return TableData ? TableData->lobbyFighterBGGroup : 0;
}

std::string LobbyFighterBGData::FullPath() const
{
    return TableData ? TableData->lobbyFighterBGImage : "";
}

int32_t LobbyFighterVoiceData::Index() const
{
    return TableData ? TableData->index() : 0;
}

std::string LobbyFighterVoiceData::Name() const
{
    return NameOrNotInUse(TableData);
}

std::string LobbyFighterVoiceData::Thumbnail() const
{
    return TableData ? TableData->lobbyFighterVoiceThumbnail : "";
}

int32_t LobbyFighterVoiceData::Group() const
{
    return TableData ? TableData->lobbyFighterVoiceGroup : 0;
}

std::string LobbyFighterVoiceData::VoicePath() const
{
    return TableData ? TableData->lobbyFighterVoice : "";
}

int32_t LobbyBGMData::Index() const
{
    return TableData ? TableData->index() : 0;
}

std::string LobbyBGMData::Name() const
{
    return NameOrNotInUse(TableData);
}

std::string LobbyBGMData::Thumbnail() const
{
    return TableData ? TableData->lobbyBGMThumbnail : "";
}

std::string LobbyBGMData::BGMPath() const
{
    return TableData ? TableData->lobbyBGM : "";
}

// --- Nothing calls these yet ---

std::string LobbyFighterBGData::AssetName() const
{
    return AssetBundles::Utility::GetAssetName(StringDefine::GetResourcePathByCountry(FullPath()));
}

std::string LobbyFighterBGData::BundleName() const
{
    return AssetBundles::Utility::GetAssetBundleName(StringDefine::GetResourcePathByCountry(FullPath()));
}
