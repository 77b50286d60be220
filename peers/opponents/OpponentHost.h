#pragma once
#include "peers/lobby/ComputerPlayers.h"

#include <memory>

namespace peers {
class World;

// How fast the opponents play their matches.
enum class OpponentPace { RealTime, Fast };

// Returns players who are clients of these servers, each in a process of its own. Each keeps its files in a temporary
// folder, which is deleted when it ends. The servers must outlive them.
std::unique_ptr<ComputerPlayers> HostOpponents(World& world, OpponentPace pace);
} // namespace peers
