#include "startup/ProgramSettings.h"

#include "core/io/PathUtil.h"
#include "engine/base/Reset.h"

static const bool s_resetsProgramSettings = OnReset([] { ProgramSettings::Current() = {}; }, /*forTestsOnly=*/true);

ProgramSettings& ProgramSettings::Current()
{
    static ProgramSettings settings;
    return settings;
}

std::optional<ProgramSettings> ProgramSettings::Load(const std::string& file)
{
    ProgramSettings settings;
    if (!FileUtils::Load(file, settings))
        return {};
    return settings;
}

bool ProgramSettings::Save(const std::string& file) const
{
    return FileUtils::Save(file, *this);
}
