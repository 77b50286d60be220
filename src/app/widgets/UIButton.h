#pragma once
#include "core/ids.h"
#include "core/ids/settings.h"
#include "engine/ui/Button.h"

// A button that plays a sound when it is pressed.
class UIButton : public Button {
public:
    // The path counts only with the type None.
    void SetButtonSound(UISoundFileType type, std::string path);

    void Press() override;

private:
    UISoundFileType m_clickSoundType = UISoundFileType::ButtonClick_Default;
    std::string m_clickSoundPath; // of a clip in the bundles
    FIELDS_OF(UIButton, Button, m_clickSoundType, m_clickSoundPath)
};
