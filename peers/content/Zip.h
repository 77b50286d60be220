#pragma once
#include "peers/content/FileMap.h"

namespace peers {
enum class Packing { Stored, Deflated };

// Returns a zip archive of the files. All entries bear one fixed date, so equal files give equal bytes.
std::string Zip(const FileMap& files, Packing packing);
} // namespace peers
