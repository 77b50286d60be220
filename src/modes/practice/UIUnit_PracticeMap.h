#pragma once
#include "engine/scene/Child.h"
#include "engine/ui/GridCell.h"
#include "engine/ui/ScrollGrid.h"

// A stage that practice offers.
struct PracticeResourceMapData {
    int32_t index = 0;
    int32_t sortOrder = 0;
    std::string resourceMapThumb;

    // The tag of the stage's name.
    std::string resourceMapName;

    bool isSelect = false;
};

// One stage in the grid of stages. A tap reaches the grid's owner as the entry's number.
class UIUnit_PracticeMap : public GridCell {
public:
    void UpdateContent(const PracticeResourceMapData& data);

private:
    Child<RawImage> m_rawCatridge;
    Child<Text> m_mapName;
    Child<SceneObject> m_objSelected;
    FIELDS_OF(UIUnit_PracticeMap, GridCell, m_rawCatridge, m_mapName, m_objSelected)
};

using UIUnit_PracticeMapScrollView = ScrollGrid;
