#pragma once
#include "battle/Fwd.h"
#include "engine/scene/Component.h"

// The looks that a fighter can wear.
class ModelPreset : public Component {
public:
    struct Preset {
        Ref<SceneObject> m_mesh;
        int32_t m_nodeEffectListIndex = -1;
        Ref<SceneObject> m_textureVariationInfo;
        Ref<SceneObject> m_inverseTextureVariationInfo;
    };

    // Returns null for an index outside the list.
    const Preset* GetPreset(int32_t index) const;

    // An index outside the list applies the first preset that has a mesh.
    void ApplyPreset(int32_t index);

    // Gives the renderers below `meshRoot` the materials of the current preset.
    void SetMaterial(Transform* meshRoot);
};
