#include "data/model/controls/ControlSettingData.h"

#include "core/text/Global.h"
#include "data/tables/ColumnText.h"

#include <algorithm>
#include <cmath>

// Layouts that were saved on some devices have a decimal comma.
static bool TryParseCoordinate(std::string_view text, float& value)
{
    std::string withPoint(text);
    std::ranges::replace(withPoint, ',', '.');
    return Ombrine::Global::TryParseFloat(withPoint, value) && std::isfinite(value);
}

std::string ControlSettingData::Serialize() const
{
    const std::string_view separator(&SEPERATOR, 1);
    return core::FormatInvariant("{0}{1}{2}{3}{4:F2}{5}{6:F2}{7}{8}", static_cast<int32_t>(controlType), separator,
                                 static_cast<int32_t>(anchorType), separator, anchorPosition.x, separator,
                                 anchorPosition.y, separator, scalePercent);
}

bool ControlSettingData::Deserialize(std::string_view text)
{
    using Ombrine::Global;
    if (text.empty())
        return true;

    const std::vector<std::string_view> fields = TableData::SplitColumn(text, SEPERATOR);
    int32_t type = 0;
    int32_t anchor = 0;
    Vec2 position;
    int32_t scale = 0;
    const bool isSound = fields.size() >= 5 && Global::TryParseInt(fields[0], type) &&
                         Global::TryParseInt(fields[1], anchor) && TryParseCoordinate(fields[2], position.x) &&
                         TryParseCoordinate(fields[3], position.y) && Global::TryParseInt(fields[4], scale);
    if (isSound)
        *this = {static_cast<ControlSettingType>(type), static_cast<AnchorType>(anchor), position, scale};
    return isSound;
}
