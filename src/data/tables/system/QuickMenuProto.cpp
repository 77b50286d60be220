#include "data/tables/system/QuickMenuProto.h"

#include "core/text/StringFormatter.h"
#include "lobby/frame/QuickMenuInfo.h"

namespace TAV::Table::Protocol {
QuickMenuInfo QuickMenuProto::ToQuickMenuInfo() const
{
    const GameData::ShortCutData target(moveTargetList);
    return {
        .index = index(),
        .name = StringFormatter::ByTag(quickMenuName),
        .spriteName = quickMenuIcon,
        .shortcutData = target,
        .contentsUnlock = contentsUnlock,
        .newMarkType = SetNewMarkUIType(target.Type()),
    };
}
} // namespace TAV::Table::Protocol
