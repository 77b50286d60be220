#pragma once
#include "builder/content/FileMap.h"
#include "engine/assets/AssetFiles.h"
#include "engine/base/Files.h"
#include "tests/engine/TestFolder.h"

// Returns the files of a zip archive as the engine reads them. Throws when it is no archive.
inline builder::FileMap Unzip(const std::string& archive)
{
    const TestFolder folder;
    Files::Write(folder.path + "/archive", archive);
    const std::shared_ptr<engine::Shelf> shelf = engine::OpenArchive(folder.path + "/archive");
    if (!shelf)
        throw std::runtime_error("The archive can't be opened");
    builder::FileMap files;
    for (const engine::AssetFilePtr& file : shelf->files)
        files[file->path + file->ending] = shelf->Read(*file).value();
    return files;
}
