#include "data/tables/battle/CameraSetProto.h"

namespace TAV::Table::Protocol {
std::string CameraSetProto::CameraSetTemplate() const
{
    if (cameraSetTemplate.empty() || cameraSetTemplate.starts_with("Prefabs/"))
        return cameraSetTemplate;
    return "Prefabs/" + cameraSetTemplate;
}
} // namespace TAV::Table::Protocol
