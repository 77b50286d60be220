#pragma once
#include "app/ui/Then.h"
#include "app/ui/UIBase.h"
#include "engine/scene/Child.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollGrid.h"
#include "engine/ui/Text.h"
#include "net/web/WebCall.h"

namespace GameData {
class Goods;
}

// The base of the event popup's pages on which the player claims the rewards of a track, one by one.
class RewardTrackPage : public UIBase {
public:
    // `refreshPage` runs when the player acts on an event that has ended.
    void SetCallback(Then<> refreshPage) { onRefreshPage = std::move(refreshPage); }

    void OnCreated() override;

    // Does nothing while another claim is under way.
    void OnGetReward(int32_t rewardIndex);

protected:
    // What the pages say. All but the sound are tags.
    struct Words {
        std::string_view hasEnded;
        std::string_view rewardTitle;

        // Gets the step of the track.
        std::string_view rewardText;

        std::string_view rewardSound;
    };

    explicit RewardTrackPage(const Words& words) : m_words(words) {}

    virtual bool CanClaim() const = 0;
    virtual bool HasEnded() const = 0;

    // Sends the claim. The reply goes to the event's record and then to ShowClaimed.
    virtual WebCall SendClaim(int32_t rewardIndex) = 0;

    // Tells whether a reply's record is that of the claimed event. It may leave the event out, which the claim has
    // named.
    static bool IsAbout(int32_t reported, int32_t claimed) { return reported == 0 || reported == claimed; }

    // Fills the grid from the event's record, without moving it.
    virtual void SetRewardList() = 0;

    virtual void UpdateNewMark() = 0;

    // The page may show another event by now, or be closed. `step` is missing for a reward that the tables don't know.
    void ShowClaimed(bool isEventShown, const std::optional<GameData::Goods>& goods, std::optional<int32_t> step);

    void RefreshPage();

    // The server may have told of new steps and rewards while the page is open.
    void OnChangedList();

    Child<ScrollGrid> m_scrollView;
    Child<RawImage> m_rawBg;

private:
    const Words m_words;
    Then<> onRefreshPage;
    WebCall m_claim;
    Visit m_visit; // that of the claim

    FIELDS_OF(RewardTrackPage, UIBase, m_scrollView, m_rawBg)
};
