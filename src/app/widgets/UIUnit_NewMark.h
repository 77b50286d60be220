#pragma once
#include "app/messages/IHandleMessage.h"
#include "app/ui/UIBase.h"
#include "core/ids.h"
#include "engine/scene/Child.h"

// A red dot that shows while there is news of any of its types.
class UIUnit_NewMark : public UIBase, public IHandleMessage {
public:
    // `index` names the attendance event or the pass, for the types that need one.
    void SetType(std::vector<NewMarkUIType> types, int32_t index = 0);

    void HandleMessage(const Telegram&) override { Refresh(); }

    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Refresh();

    std::vector<NewMarkUIType> m_types;
    int32_t m_newMarkIndex = 0; // the attendance event or the pass, for the types that need one
    Child<SceneObject> m_objNewMark;
    FIELDS_OF(UIUnit_NewMark, UIBase, m_types, m_newMarkIndex, m_objNewMark)
};
