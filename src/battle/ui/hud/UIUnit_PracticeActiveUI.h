#pragma once
#include "app/ui/UIBase.h"

// Switches the parts of the HUD that differ between practice and a real duel.
class UIUnit_PracticeActiveUI : public UIBase {
public:
    void SetActiveObjects();

    // These are shown only in practice, and those only outside it.
    std::vector<Ref<SceneObject>> activeObjects;
    std::vector<Ref<SceneObject>> deactiveObjects;
    FIELDS_OF(UIUnit_PracticeActiveUI, UIBase, activeObjects, deactiveObjects)
};
