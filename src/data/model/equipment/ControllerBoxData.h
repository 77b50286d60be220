#pragma once
#include "core/ids.h"
#include "data/messages/ControllerRecords.h"
#include "data/model/equipment/SealableAsset.h"
#include "data/tables/Fwd.h"

namespace GameData {
// A box that yields a controller when the player opens it.
class ControllerBoxData : public SealableAsset<ControllerBox> {
public:
    ControllerBoxData() = default;
    explicit ControllerBoxData(const ControllerBox& box);

    int32_t Index() const { return m_dbData.controllerBoxIndex; }

    DateTime FirstSealCoolTime() const { return DateTimeExts::ToDateTime(m_dbData.firstSealCoolTime); }

    // These are 0 or empty when the table lacks the box.
    ControllerGradeType Grade() const;
    std::string GetThumbnailPath() const;
    std::string GetGradeName() const;

private:
    const ControllerBoxProto* m_boxTable = nullptr;
};
} // namespace GameData
