#include "engine/base/Reset.h"

#include <vector>

namespace engine {
namespace {
struct RegisteredReset {
    std::function<void()> clear;
    bool forTestsOnly;
};

// Never destroyed: statics of any source register while the program starts.
std::vector<RegisteredReset>& RegisteredResets()
{
    static auto& resets = *new std::vector<RegisteredReset>;
    return resets;
}
} // namespace

bool OnReset(std::function<void()> clear, bool forTestsOnly)
{
    RegisteredResets().push_back({std::move(clear), forTestsOnly});
    return true;
}

void ResetStatics()
{
    for (size_t i = 0; i < RegisteredResets().size(); ++i)
        if (!RegisteredResets()[i].forTestsOnly)
            RegisteredResets()[i].clear();
}

void ResetStaticsForTests()
{
    for (size_t i = 0; i < RegisteredResets().size(); ++i)
        RegisteredResets()[i].clear();
}
} // namespace engine
