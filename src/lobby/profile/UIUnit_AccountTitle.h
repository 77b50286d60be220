#pragma once
#include "app/ui/UIBase.h"
#include "engine/math/Math.h"

struct AccountTitleData;
struct AccountTitleFrameData;

// An account's title on its background.
class UIUnit_AccountTitle : public UIBase {
public:
    // Either may be null. Without both, the unit shows its empty state.
    void SetData(const AccountTitleData* title, const AccountTitleFrameData* frame);
    void SetColor(Color color);

    FIELDS_OF(UIUnit_AccountTitle, UIBase)
};
