#include "data/tables/battle/CameraSetProto.h"

namespace TAV::Table::Protocol {
// --- Nothing calls these yet ---

std::string CameraSetProto::CameraSetTemplate() const
{
    if (cameraSetTemplate.empty() || cameraSetTemplate.starts_with("Prefabs/"))
        return cameraSetTemplate;
    return "Prefabs/" + cameraSetTemplate;
}
} // namespace TAV::Table::Protocol
