#include "app/popups/UIPopup_Support.h"

#include "app/services/GameDefine.h"
#include "app/ui/ShortCutManager.h"
#include "core/scene/EngineExts.h"
#include "net/web/GameSession.h"

REGISTER(UIPopup_Support, "P_Support_canvas");

void UIPopup_Support::Initialize()
{
    EnableCommonObject();
    EngineExts::SafeSetActive(m_objCoupon, GameDefine::useCoupon);
    if (GameSession::JoinedCountryCodeIsJapan())
        EnableJapanObject();
    else
        EnableGlobalObject();
    PopupBase::Initialize();
}

void UIPopup_Support::ShowAll(const std::vector<Ref<SceneObject>>& objects)
{
    for (const Ref<SceneObject>& entry : objects)
        EngineExts::SafeSetActive(entry, true);
}

void UIPopup_Support::OnClickShortCut(int32_t type)
{
    ShortCutManager::ShortCut(static_cast<ShortCutType>(type));
}
