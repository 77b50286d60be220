#pragma once
#include <string>

namespace engine::internal {
// Deletes what killed processes have left under names of Files::TemporaryName, at any depth below the folder.
void DeleteAbandonedFiles(const std::string& folder);
} // namespace engine::internal
