#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// The template of a set of battle cameras. Nothing reads these rows yet.
struct CameraSetProto {
    int32_t cameraSetIndex = 0;
    std::string cameraSetTemplate;

    int32_t index() const { return cameraSetIndex; }

    // The whole path of the template. The column may leave out the leading "Prefabs/". Nothing calls this yet.
    std::string CameraSetTemplate() const;

    FIELDS(CameraSetProto, (2, cameraSetIndex), (3, cameraSetTemplate))
};
} // namespace TAV::Table::Protocol
