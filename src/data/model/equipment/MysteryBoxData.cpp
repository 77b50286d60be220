#include "data/model/equipment/MysteryBoxData.h"

#include "core/ids/goods.h"
#include "core/time/DateTimeExts.h"
#include "data/messages/ControllerRecords.h"
#include "data/tables/items/MysteryBoxTable.h"
#include "net/realtime/records.pb.h"

namespace GameData {
MysteryBoxData::MysteryBoxData(const ::MysteryBox& box)
    : IsEmpty(false), No(box.mysteryBoxNo), Index(box.mysteryBoxIndex),
      OpenTime(DateTimeExts::ToDateTime(box.boxOpenTime)), m_mysteryBoxTable(TableData::MysteryBoxTable::Find(Index))
{
    CheckBoxState(box.status == 0);
}

MysteryBoxData::MysteryBoxData(const TAV::C2S::Protocol::MysteryBox& box)
    : MysteryBoxData(::MysteryBox{box.mystery_box_no(), box.mystery_box_index(), box.status(), box.box_open_time()})
{}

void MysteryBoxData::CheckBoxState(bool isLock)
{
    if (isLock)
        State = MysteryBoxState::Lock;
    else
        State = DateTimeExts::IsTimePassed(OpenTime) ? MysteryBoxState::Open : MysteryBoxState::OpenNow;
}

std::string MysteryBoxData::GetThumbnailPath() const
{
    return m_mysteryBoxTable ? m_mysteryBoxTable->boxThumbnail : "";
}

std::string MysteryBoxData::GetGradeName() const
{
    return m_mysteryBoxTable ? m_mysteryBoxTable->Name() : "";
}

ControllerGradeType MysteryBoxData::GetGrade() const
{
    return m_mysteryBoxTable ? m_mysteryBoxTable->boxGrade : ControllerGradeType{};
}

int32_t MysteryBoxData::GetUnLockTimeMinute() const
{
    return m_mysteryBoxTable ? m_mysteryBoxTable->unlockNeedTimeMinute : 0;
}

int32_t MysteryBoxData::GetAddUnLockCurrencyIndex() const
{
    return m_mysteryBoxTable ? m_mysteryBoxTable->unlockForceProgressCurrencyIndex : 0;
}

float MysteryBoxData::GetAddUnLockCurrencyValue() const
{
    return m_mysteryBoxTable ? m_mysteryBoxTable->unlockForceProgressCurrencyValue : 0;
}

int32_t MysteryBoxData::GetOpenNowCurrencyIndex() const
{
    return m_mysteryBoxTable ? m_mysteryBoxTable->unlockForceCompleteCurrencyIndex : 0;
}

float MysteryBoxData::GetOpenNowCurrencyValue() const
{
    return m_mysteryBoxTable ? m_mysteryBoxTable->unlockForceCompleteCurrencyValue : 0;
}
} // namespace GameData
