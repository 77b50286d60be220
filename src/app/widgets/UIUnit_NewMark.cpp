#include "app/widgets/UIUnit_NewMark.h"

#include "app/messages/TelegramCenter.h"
#include "core/ids/messages.h"
#include "core/scene/EngineExts.h"
#include "engine/scene/SceneObject.h"
#include "lobby/frame/NewMarkManager.h"

REGISTER(UIUnit_NewMark);

void UIUnit_NewMark::SetType(std::vector<NewMarkUIType> types, int32_t index)
{
    m_types = std::move(types);
    m_newMarkIndex = index;
    Refresh();
}

void UIUnit_NewMark::OnEnabled()
{
    TelegramCenter::Instance()->AddObserver(this, TelegramMessage_UI::UIUpdate_NewMark);
    Refresh();
}

void UIUnit_NewMark::OnDisabled()
{
    TelegramCenter::Instance()->RemoveObserver(this, TelegramMessage_UI::UIUpdate_NewMark);
}

void UIUnit_NewMark::Refresh()
{
    const auto hasNews = [&](NewMarkUIType type) {
        return NewMarkManager::Instance()->GetNewMarkState(type, m_newMarkIndex);
    };
    EngineExts::SafeSetActive(m_objNewMark, std::ranges::any_of(m_types, hasNews));
}
