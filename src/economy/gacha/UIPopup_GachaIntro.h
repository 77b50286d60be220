#pragma once
#include "app/messages/IHandleMessage.h"
#include "app/ui/PopupBase.h"

class GachaData;
class SimpleCutscene;

// Plays the presentation that leads to the results of a summon.
class UIPopup_GachaIntro : public PopupBase, public IHandleMessage {
public:
    static void Open(std::shared_ptr<GachaData> gacha);

    // The intro can't be left.
    void OnClickClose() override {}

    void HandleMessage(const Telegram& telegram) override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Play(std::shared_ptr<GachaData> gacha);
    void IntroEnd();

    std::shared_ptr<GachaData> m_gachaData;

    Child<SimpleCutscene> m_cutScene;
    FIELDS_OF(UIPopup_GachaIntro, PopupBase, m_cutScene)
};
