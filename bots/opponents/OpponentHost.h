#pragma once
#include "servers/lobby/ComputerPlayers.h"

#include <memory>

namespace servers {
class Backend;
}

namespace bots {

// How fast the opponents play their matches.
enum class OpponentPace { RealTime, Fast };

// Returns players who are clients of these servers, each in a process of its own. Each keeps its files in a temporary
// folder, which is deleted when it ends. The servers must outlive them.
std::unique_ptr<servers::ComputerPlayers> HostOpponents(servers::Backend& backend, OpponentPace pace);
} // namespace bots
