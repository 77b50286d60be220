#pragma once
#include "builder/content/FileMap.h"

namespace builder {
enum class Packing { Stored, Deflated };

// Returns a zip archive of the files. All entries bear one fixed date, so equal files give equal bytes.
std::string Zip(const FileMap& files, Packing packing);

// Returns the files of an archive that Zip has made. It is not meant for archives from outside.
FileMap Unzip(const std::string& archive);
} // namespace builder
