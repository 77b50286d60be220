#pragma once
#include "core/text/StringDefine.h"
#include "engine/scene/Child.h"
#include "engine/ui/GridCell.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace GameData {
class Goods;
struct RewardData;
} // namespace GameData

// One reward of a match, in a grid.
class UIUnit_ResultReward : public GridCell {
public:
    void UpdateContent(const GameData::RewardData& reward);
    void UpdateContent(const GameData::Goods& goods);

    void SetCount(int64_t count) { m_txtCount->text = StringDefine::LongToDispalyString(count); }

    // The icon stays hidden for an empty path and for a picture that can't be loaded.
    void SetIcon(std::string_view path);

    Child<RawImage> m_rawIcon;

    // Stands in for the icon when the goods' picture is a sprite.
    Child<Image> m_imgIcon;
    Child<Text> m_txtName;
    Child<Text> m_txtCount;
    FIELDS_OF(UIUnit_ResultReward, GridCell, m_rawIcon, m_imgIcon, m_txtName, m_txtCount)
};
