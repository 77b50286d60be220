#pragma once
#include "app/ui/UIBase.h"
#include "core/ids.h"
#include "core/ids/account.h"

// Plays the jingle of a victory or a defeat, and when that has run out, its loop. Anything but a win is a defeat.
class UIUnit_ResultSound : public UIBase {
public:
    void Play(eGameResult result);

    // Does nothing when the jingle or its loop is the current music already.
    void PlayFirst(eGameResult result);
    void PlayNext();

    void OnFrame() override;

    FIELDS_OF(UIUnit_ResultSound, UIBase)

private:
    // Is None while no loop is pending.
    eGameResult m_checkResultType = eGameResult::None;
};
