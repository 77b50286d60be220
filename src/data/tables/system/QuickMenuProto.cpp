#include "data/tables/system/QuickMenuProto.h"

#include "core/ids/lobby.h"
#include "core/ids/shortcuts.h"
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

NewMarkUIType QuickMenuProto::SetNewMarkUIType(ShortCutType type)
{
    return type == ShortCutType::Fighter ? NewMarkUIType::Fighter : NewMarkUIType::None;
}
} // namespace TAV::Table::Protocol
