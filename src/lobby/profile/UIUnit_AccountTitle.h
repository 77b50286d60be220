#pragma once
#include "app/ui/UIBase.h"
#include "engine/math/Math.h"
#include "engine/scene/Child.h"

struct AccountTitleData;
struct AccountTitleFrameData;

// An account's title on its background.
class UIUnit_AccountTitle : public UIBase {
public:
    // Either may be null. Without both, the unit shows its empty state.
    void SetData(const AccountTitleData* title, const AccountTitleFrameData* frame);

    // Shows another account's title. An index that its table lacks counts as missing.
    void SetData(int32_t titleIndex, int32_t frameIndex, int32_t colorIndex);

    void SetColor(Color color);
    void SetText(std::string text);
    void SetFrame(std::string_view path);
    void SetEmpty(bool isEmpty);

private:
    Child<SceneObject> m_objMain;
    Child<RawImage> m_rawFrame;
    Child<Text> m_txtTitle;
    Child<SceneObject> m_objEmpty;
    FIELDS_OF(UIUnit_AccountTitle, UIBase, m_objMain, m_rawFrame, m_txtTitle, m_objEmpty)
};
