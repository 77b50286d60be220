#pragma once
// What nearly every source of the game includes. It is compiled once.
#include "core/ids.h"
#include "engine/Precompiled.h"

#include <chrono>
#include <deque>
#include <ranges>
#include <set>
#include <unordered_set>
