#pragma once
#include "app/ui/Then.h"
#include "app/ui/UIBase.h"
#include "engine/scene/Child.h"

#include <memory>

namespace GameData {
class MysteryBoxData;
}

// One of the places for mystery boxes on the controller screen.
class UIUnit_MysteryBox : public UIBase {
public:
    // A tap hands over the number of the box.
    void SetCallback(Then<int32_t> chosen) { onCompleteMysteryBox = std::move(chosen); }

    // Shows a free place for null.
    void SetData(std::shared_ptr<GameData::MysteryBoxData> box);

private:
    Then<int32_t> onCompleteMysteryBox;

    Child<SceneObject> m_objEmpty;
    FIELDS_OF(UIUnit_MysteryBox, UIBase, m_objEmpty)
};
