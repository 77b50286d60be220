#pragma once
#include "battle/Fwd.h"
#include "engine/base/Object.h"

// The place for a developer's display of the netcode on the HUD. It shows nothing, and the client makes none.
struct NetCodeDebuger {
    void UpdateDebugger() {}

    Ref<UIView_DuelInterface> debugUI;
    NetCodeBase* netCode = nullptr;
};
