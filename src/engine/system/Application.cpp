#include "engine/system/Application.h"

#include "engine/base/Files.h"
#include "engine/system/SystemInternal.h"

#include <filesystem>

#include <stdlib.h>

namespace engine {
static Application::Options s_startOptions;

const Application::Options& internal::StartOptions()
{
    return s_startOptions;
}

void internal::SetStartOptions(Application::Options options)
{
    s_startOptions = std::move(options);
}

// Without a folder of its own the program writes into one that goes with it.
std::string Application::DataFolder()
{
    if (!s_startOptions.data.empty())
        return s_startOptions.data;

    struct Passing {
        std::string path = Files::SystemTemporaryFolder() + "/client-XXXXXX";

        Passing()
        {
            if (!mkdtemp(path.data()))
                path.clear();
        }

        ~Passing()
        {
            std::error_code ignored;
            if (!path.empty())
                std::filesystem::remove_all(path, ignored);
        }
    };

    static const Passing passing;
    return passing.path;
}

// --- Nothing calls these yet ---

bool Application::IsPlaying()
{
    return true;
}

std::string Application::CacheFolder()
{
    return DataFolder() + "/cache";
}
} // namespace engine
