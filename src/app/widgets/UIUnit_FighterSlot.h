#pragma once
#include "app/ui/UIBase.h"
#include "engine/scene/Child.h"

// A fighter's small picture.
class UIUnit_FighterSlot : public UIBase {
public:
    void SetFighterSlot(std::string_view thumbnailPath);

    // An unknown fighter leaves the slot empty.
    void SetFighterSlot(int32_t fighterIndex);

    void SetEmpty() { SetFighterSlot(""); }

private:
    Child<RawImage> m_rawThumbnail;
    FIELDS_OF(UIUnit_FighterSlot, UIBase, m_rawThumbnail)
};
