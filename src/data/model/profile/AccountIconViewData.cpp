#include "data/model/profile/AccountIconViewData.h"

#include "core/ids/lobby.h"
#include "data/tables/account/AccountIconFrameTable.h"
#include "data/tables/account/AccountIconTable.h"

template <class Table>
static const typename Table::Row* FindIconOrDefault(int32_t index)
{
    const auto* row = Table::Find(index);
    return row ? row : Table::GetDefaultIcon();
}

AccountIconViewData::AccountIconViewData(AccountIconType type, int32_t index, int32_t no)
    : IsEmpty(false), Type(type), Index(index), No(no)
{
    if (type == AccountIconType::Icon) {
        if (const auto* icon = FindIconOrDefault<TableData::AccountIconTable>(index)) {
            IconName = icon->Name();
            ThumbnailPath = icon->accountIconImage;
        }
    } else if (type == AccountIconType::Frame) {
        if (const auto* frame = FindIconOrDefault<TableData::AccountIconFrameTable>(index)) {
            FrameName = frame->Name();
            ThumbnailPath = frame->accountIconFrameImage;
            ThumbnailBgPath = frame->accountIconFrameBG;
        }
    }
}
