#pragma once
#include "engine/graphics/Renderer.h"
#include "engine/scene/SceneObject.h"

// The tinted veil that a skill effect fades in before the stage. The in-game manager knows it while it exists.
class MapTextureCanvas : public Component {
public:
    static constexpr std::string_view MapTextureCanvasTemplatePath = "Prefabs/Effect/Common/MapTextureCanvas";

    void OnCreated() override;
    void OnDestroyed() override;

    // Hangs the veil on the battle's main camera.
    void SetMapCamera();

    void EnableRawImage(bool enable);
    void SetRawImageColor(Color color);

    Ref<SceneObject> m_objBody; // is switched on and off
    Ref<Renderer> m_mash;       // gets the tint
    FIELDS_OF(MapTextureCanvas, Component, m_objBody, m_mash)

private:
    Ref<Material> m_mat;
};
