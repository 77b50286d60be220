#include "battle/ui/pad/UIUnit_KeyCap.h"

#include "battle/ui/keys/KeySettingManager.h"
#include "core/ids/controls.h"
#include "engine/scene/SceneObject.h"
#include "engine/system/KeyboardLayout.h"

REGISTER(UIUnit_KeyCap);

void UIUnit_KeyCap::OnCreated()
{
    KeyboardLayout::changed.Add(this, [this] { m_shown.reset(); });
}

void UIUnit_KeyCap::OnFrame()
{
    constexpr float narrowest = 42;
    constexpr float margins = 21;

    const GameData::KeyData key = KeySettingManager::Instance()->GetKeyData(m_action, 0);
    if (m_shown == key)
        return;
    m_shown = key;
    m_rectCap->object->SetActive(key.keyCode != KeyCode::None);
    m_txtKey->text = key.GetName();
    m_rectCap->SetWidth(std::max(narrowest, m_txtKey->PreferredWidth() + margins));
}
