#pragma once
#include "app/ui/UIBase.h"
#include "engine/scene/Child.h"

class AccountIconViewData;

// An account's icon in its frame.
class UIUnit_AccountIcon : public UIBase {
public:
    // Shows the local player's icon and frame.
    void SetAccountIcon();

    // An index that the table lacks shows the default icon or frame.
    void SetAccountIcon(int32_t iconIndex, int32_t frameIndex);

    // A part that is null or empty leaves its pictures as they are.
    void SetAccountIcon(const AccountIconViewData* icon, const AccountIconViewData* frame);

    void SetIcon(std::string_view path);

    // Shows no frame unless both paths are given.
    void SetFrame(std::string_view framePath, std::string_view backgroundPath);

private:
    Child<RawImage> m_rawBg;
    Child<RawImage> m_rawIcon;
    Child<RawImage> m_rawFrame;

    // An optional second copy of the background, for templates that cut the icon to its shape.
    Ref<RawImage> m_rawMask;
    FIELDS_OF(UIUnit_AccountIcon, UIBase, m_rawBg, m_rawIcon, m_rawFrame, m_rawMask)
};
