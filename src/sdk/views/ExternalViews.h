#pragma once
#include "core/ids/sdk.h"
#include "sdk/views/AskedBy.h"
#include "sdk/views/Review.h"
#include "sdk/views/WebView.h"

namespace Ombrine {
// Opens the publisher's web views over the game. A desktop has none, so there each one closes at once, and the page
// opens in the browser if the player has asked for it.
struct ExternalViews {
    using NoticeLocationId = ids::Ombrine_ExternalViews_NoticeLocationId;
    using CustomerSupportLocationId = ids::Ombrine_ExternalViews_CustomerSupportLocationId;
    using Callback = VelquorS::WebView::WebViewDelegate;

    // An empty address opens nothing.
    static void CommonWebView(std::string_view url, std::function<void()> closeAction = {},
                              AskedBy askedBy = AskedBy::Game);

    // While notices are switched off, the callback hears inside the call that the view has closed.
    static void VQSNoticeView(NoticeLocationId locationId, Callback callback = {}, AskedBy askedBy = AskedBy::Game);

    // These pages open only because the player asks for them.
    static void VQSCustomerSupportView(CustomerSupportLocationId locationId, Callback callback = {});
    static void VQSGameGuideMainView(Callback callback = {});
    static void VQSForumView(Callback callback = {});

    // Without a callback, the rewards that the page reports are collected.
    static void VQSPromotionView(int32_t locType, Callback callback = {}, AskedBy askedBy = AskedBy::Game);
    static void VQSReviewView(VelquorS::Review::UIViewDelegate callback = {});
    static void VQSGameGuideView(std::optional<std::string_view> menuId, Callback callback = {},
                                 AskedBy askedBy = AskedBy::Game);

    // Opens because the player asks for it. Does nothing while coupons are switched off.
    static void VQSCouponView(Callback callback = {});

    // Opens an address in the browser. Where there is none, a notice tells the player.
    static void OpenInBrowser(const std::string& url);

    // Nothing calls these yet.
    static std::string GetForumExternalUrl();
    static std::string_view ToLanguageCode(ids::LanguageManager_eLanguage language);

    static void CommunityPage() { CommonWebView(""); }

    // The folder of the pages that a phone's SDK finds by itself, with a "/" at its end.
    static inline std::string publisherPages = "https://www.velquor.example/pages/";

    // The addresses of the forum. They are empty unless the program sets them.
    static inline std::string developmentForumUrl;
    static inline std::string liveForumUrl;
};
} // namespace Ombrine
