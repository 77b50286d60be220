#include "assets/TableUpdateManager.h"

#include "assets/ParallelFileWriter.h"
#include "assets/ZipReader.h"
#include "core/io/PathUtil.h"
#include "core/text/StringExts.h"
#include "core/text/StringFormatter.h"
#include "engine/base/Files.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"

#include <nlohmann/json.hpp>

TableUpdateManager::TableUpdateManager(Text* status, Slider* bar, Text* percentage, std::function<void()> ended)
    : m_endCallback(std::move(ended)), m_txtProgress(status), m_txtPercentage(percentage), m_sdbar(bar)
{}

std::optional<TableUpdateManager::Versions> TableUpdateManager::ParseVersions(std::string_view file)
{
    Json json;
    try {
        json = ParseJson(file);
    } catch (const std::runtime_error&) {
        return {};
    }
    if (!json.is_object())
        return {};
    Versions versions;
    std::vector<std::string> ignoredProblems;
    for (const auto& [pack, value] : json.items())
        ReadJson(versions[pack], value, &ignoredProblems);
    return versions;
}

void TableUpdateManager::ResetTablePackInfo(bool resetVersion)
{
    if (resetVersion)
        TableData::TablePackRecord::ResetVersions();
    else
        TableData::TablePackRecord::ResetContents();
}

int32_t TableUpdateManager::GetRemoteVersion(std::string_view pack) const
{
    const auto found = m_remote.find(pack);
    return found == m_remote.end() ? 0 : found->second;
}

void TableUpdateManager::SetCurrentPack(std::string_view pack, std::string folder)
{
    m_currentPack = &m_packData.FindOrAdd(pack);
    m_packStorePath = std::move(folder);
    m_newPackVersion = GetRemoteVersion(pack);
}

Routine TableUpdateManager::DecompressTable(std::string archiveBytes)
{
    SetText(FormatTag("BuildSystem.Maintenance.Text8.Name"));
    ZipReader archive = ZipReader::OpenBytes(archiveBytes);
    if (!archive.IsOpen())
        throw std::runtime_error("the pack is no archive");
    for (int32_t entry = 0; entry < archive.Count(); ++entry)
        if (archive.PlainName(entry).empty())
            throw std::runtime_error("an entry of the pack has no plain file name");

    *m_currentPack = {.pack = m_currentPack->pack};
    Files::Delete(m_packStorePath);
    PathUtil::EnsureDirectory(m_packStorePath);
    ParallelFileWriter writer;
    for (int32_t entry = 0; entry < archive.Count(); ++entry) {
        const std::string name = StringExts::ToCanonicalizedPath(archive.PlainName(entry));
        std::optional<std::string> bytes = archive.Read(entry);
        if (!bytes)
            throw std::runtime_error("an entry of the pack is damaged");
        m_currentPack->RecordFile(name, static_cast<int32_t>(bytes->size()));
        writer.Write(m_packStorePath + name, std::move(*bytes));
        SetProgress(static_cast<float>(entry + 1) / static_cast<float>(archive.Count()));
        co_await NextFrame();
    }
    for (const FileError result : writer.Finish())
        if (result != FileError::None)
            throw StorageError("an entry of the pack can't be written");
    m_packData.Commit(*m_currentPack, m_newPackVersion);
}

void TableUpdateManager::FinishUpdate()
{
    m_packData.Finish();
    if (m_endCallback)
        m_endCallback();
}

void TableUpdateManager::SetText(std::string text)
{
    if (m_txtProgress)
        m_txtProgress->text = std::move(text);
}

void TableUpdateManager::SetProgress(float progress)
{
    if (!m_sdbar)
        return;
    m_sdbar->Set(progress);
    if (m_txtPercentage)
        m_txtPercentage->text = core::FormatForPlayer("{0:n1}%", progress * 100);
}
