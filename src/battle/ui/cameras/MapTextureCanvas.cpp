#include "battle/ui/cameras/MapTextureCanvas.h"

#include "app/services/GameDefine.h"
#include "battle/combat/managers/InGameManager.h"
#include "core/text/StringDefine.h"
#include "engine/graphics/Camera.h"

REGISTER(MapTextureCanvas);

void MapTextureCanvas::OnCreated()
{
    InGameManager::View()->MapTextureCanvas = this;
    m_mat = m_mash ? m_mash->Own() : nullptr;
}

void MapTextureCanvas::OnDestroyed()
{
    if (InGameManager::IsInstantiated() && InGameManager::View()->MapTextureCanvas == this)
        InGameManager::View()->MapTextureCanvas = nullptr;
}

void MapTextureCanvas::SetMapCamera()
{
    if (GameDefine::gameCamera)
        transform->SetParent(GameDefine::gameCamera->transform, Keep::Local);
}

void MapTextureCanvas::EnableRawImage(bool enable)
{
    if (m_objBody)
        m_objBody->SetActive(enable);
}

void MapTextureCanvas::SetRawImageColor(Color color)
{
    if (m_mat)
        m_mat->Set(StringDefine::Shader_TintColor, {color.r, color.g, color.b, color.a});
}
