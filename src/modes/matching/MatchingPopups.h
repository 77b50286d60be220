#pragma once
#include "app/ui/PopupBase.h"

#include <functional>

// The popups around the start of a match.

// What the two questions before a search share: the find button, which first warns of a worn controller item.
class FindMatchPopup : public PopupBase {
public:
    using Find = std::function<void(bool pcOnly, int32_t modeIndex)>;

    void OnClickFind();

    FIELDS_OF(FindMatchPopup, PopupBase)
    METHODS(FindMatchPopup, OnClickFind)

protected:
    void SetMatchInfo(Find find, bool pcOnly, int32_t modeIndex);

    bool m_pcOnly = false;

private:
    Find onFind;
    int32_t m_modeIndex = 0;
};

// Says how long the search should take, and asks whether to start it.
class UIPopup_MatchingConfirm : public FindMatchPopup {
public:
    static void Open(Find find, int32_t modeIndex, int32_t estimatedSeconds);

private:
    void SetData(Find find, int32_t modeIndex, int32_t estimatedSeconds);
    void SetEstimatedTime(int32_t seconds);
    void SetPcOnlyToggle();
    void OnChangePCOnly(bool pcOnly);

    void OnClickCancel() { Close(); }

    Child<Text> m_txtEstimatedTime;
    Child<Toggle> m_togglePcUserOnly;
    FIELDS_OF(UIPopup_MatchingConfirm, FindMatchPopup, m_txtEstimatedTime, m_togglePcUserOnly)
    METHODS(UIPopup_MatchingConfirm, (OnChangePCOnly, m_togglePcUserOnly), OnClickCancel)
};

// Warns of a weak connection, and asks whether to search anyway.
class UIPopup_MatchingConfirmBadPing : public FindMatchPopup {
public:
    static void Open(Find find, bool pcOnly, int32_t modeIndex);

private:
    void SetData(Find find, bool pcOnly, int32_t modeIndex) { SetMatchInfo(std::move(find), pcOnly, modeIndex); }

    FIELDS_OF(UIPopup_MatchingConfirmBadPing, FindMatchPopup)
};

// Warns that the equipped controller item is too worn for a battle, and asks whether to search anyway.
class UIPopup_MatchingControllerNoti : public PopupBase {
public:
    static void Open(std::function<void()> search);

private:
    void SetMatchingCallback(std::function<void()> search) { onMatching = std::move(search); }

    void OnClickMatching();

    std::function<void()> onMatching;

    FIELDS_OF(UIPopup_MatchingControllerNoti, PopupBase)
    METHODS(UIPopup_MatchingControllerNoti, OnClickMatching)
};

// Covers a match lobby until all players have entered the room. The player can't close it.
class UIPopup_WaitUser : public PopupBase {
public:
    void OnClickClose() override {}

    FIELDS_OF(UIPopup_WaitUser, PopupBase)
};
