#include "core/scene/ToolsProgram.h"

#include "engine/base/Files.h"
#include "engine/base/Reset.h"
#include "engine/system/Application.h"

#include <cerrno>
#include <system_error>

namespace Ombrine {
static const bool s_resetsTools = OnReset(Tools::Init);

void Tools::Init()
{
    IsEnterLobbyScene = false;
}

void Tools::GameQuit()
{
    Application::Quit();
}

bool Tools::IsDiskFull(FileError error)
{
    return error == FileError::DiskFull;
}

bool Tools::IsDiskFull(const std::exception& failure)
{
    const auto* error = dynamic_cast<const std::system_error*>(&failure);
    if (!error)
        return false;
    const std::error_category& category = error->code().category();
    if (category != std::generic_category() && category != std::system_category())
        return false;

    // Other platforms report a full disk with these two codes.
    constexpr uint32_t HandleDiskFull = 0x80070027;
    constexpr uint32_t DiskFull = 0x80070070;
    const auto code = static_cast<uint32_t>(error->code().value());
    return code == ENOSPC || code == EDQUOT || code == HandleDiskFull || code == DiskFull;
}
} // namespace Ombrine
