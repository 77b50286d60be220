#pragma once
#include "app/ui/UIBase.h"
#include "engine/scene/Child.h"

// The picture of a fighter's mastery points: a coin with the fighter's face.
class UIUnit_FighterMasteryPoint : public UIBase {
public:
    void SetData(int32_t fighterIndex);
    void SetData(std::string_view thumbnailPath);

private:
    Child<RawImage> m_rawThumbnail;
    FIELDS_OF(UIUnit_FighterMasteryPoint, UIBase, m_rawThumbnail)
};
