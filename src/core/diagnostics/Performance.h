#pragma once
#include <cstdint>
#include <string>
#include <vector>

namespace Misc::Debug {
// Names a piece of work whose time is to be taken. The client keeps the names alone: it measures nothing.
struct Performance {
    std::string Name;
    int64_t UID = 0; // the id in the upper half, its place in the list in the lower

    static inline std::vector<Performance> Performances;

    static void Regist(std::string name, int32_t id)
    {
        Performances.push_back({std::move(name), int64_t{id} << 32 | static_cast<int64_t>(Performances.size())});
    }

    static std::string GetLogs()
    {
        std::string lines;
        for (const Performance& each : Performances)
            lines += each.Name + "\t\n";
        return lines;
    }

    static void OnApplicationQuit() { Performances.clear(); }
};
} // namespace Misc::Debug
