#pragma once
#include "startup/ProgramSettings.h"

// Reads a file that names the servers of somebody else. Throws std::runtime_error, which says what is wrong with it.
ProgramSettings LoadOtherServers(const std::string& file);
