#pragma once
#include "builder/content/FileMap.h"
#include "engine/scene/Routine.h"

#include <string>

namespace builder {
// Puts the delivery network's files into the data folder `storage` as finished downloads would leave them: the tables
// and the texts of all languages unpacked, and every bundle under its storage name. Earlier ones are replaced.
// Throws std::runtime_error when a file can't be written. The engine need not be running.
void Install(const FileMap& files, const std::string& storage);

// Starts the client on installed files, without any server: sets the language, runs the asset manager's first phase,
// applies the hash lists among `files`, and loads the tables and texts. For encrypted content, give the NetworkManager
// its keys first.
engine::Routine StartInstalled(const FileMap& files);
} // namespace builder
