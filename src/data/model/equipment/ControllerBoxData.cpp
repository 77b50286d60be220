#include "data/model/equipment/ControllerBoxData.h"

#include "data/tables/items/ControllerBoxTable.h"

namespace GameData {
ControllerBoxData::ControllerBoxData(const ControllerBox& box)
    : SealableAsset(box), m_boxTable(TableData::ControllerBoxTable::Find(box.controllerBoxIndex))
{}

ControllerGradeType ControllerBoxData::Grade() const
{
    return m_boxTable ? m_boxTable->boxGrade : ControllerGradeType{};
}

std::string ControllerBoxData::GetThumbnailPath() const
{
    return m_boxTable ? m_boxTable->boxThumbnail : "";
}

std::string ControllerBoxData::GetGradeName() const
{
    return m_boxTable ? m_boxTable->Name() : "";
}
} // namespace GameData
