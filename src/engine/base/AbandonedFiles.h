#pragma once
#include <string>

namespace engine::internal {
// Deletes the temporary files at any depth below the folder that Files::Write has left in a process that was killed.
void DeleteAbandonedFiles(const std::string& folder);
} // namespace engine::internal
