#include "sdk/views/ExternalViews.h"

#include "app/services/GameDefine.h"
#include "app/ui/UIManager.h"
#include "core/ids/scenes.h"
#include "core/text/StringDefine.h"
#include "core/text/StringExts.h"
#include "data/model/account/MyInfo.h"
#include "data/tables/texts/StringTable.h"
#include "economy/purchase/VyrIAPManager.h"

namespace Ombrine {
using VelquorS::Contents;
using VelquorS::WebView;

static void ShowPage(Contents page, ExternalViews::Callback callback)
{
    WebView::Contents(std::move(page)).Delegate(std::move(callback)).Show();
}

static void CollectPromotionRewards()
{
    MyInfo::IAPManager()->RequestVerifyRM([](bool isVerified) {
        if (!isVerified || !UIManager::IsInstantiated())
            return;
        const std::string text(TableData::StringTable::ByTag("System.ErrorMessage.DescCompleteReward.Name"));
        UIManager::Instance->ShowSystemMsg({.title = StringDefine::SystemWarning02(), .text = text, .duration = 3});
    });
}

static Contents SupportPage(ExternalViews::CustomerSupportLocationId location)
{
    using Id = ExternalViews::CustomerSupportLocationId;
    switch (location) {
    case Id::FAQ: return Contents::CustomerSupport::Faq();
    case Id::GUIDE: return Contents::CustomerSupport::Guide();
    case Id::INQUIRY: return Contents::CustomerSupport::Inquiry();
    case Id::INQUIRY_HISTORY: return Contents::CustomerSupport::InquiryHistory();
    default: return Contents::CustomerSupport::Home();
    }
}

void ExternalViews::CommonWebView(std::string_view url, std::function<void()> closeAction)
{
    if (url.empty())
        return;

    // The kit forgets a delegate when its view has closed, so the action runs once.
    const auto report = [closeAction = std::move(closeAction)](WebView::UIViewState state, auto&&...) {
        if (state == WebView::UIViewState::CLOSED && closeAction)
            closeAction();
    };
    WebView::Contents(std::string(url)).Delegate(report).Config({.useDim = true}).Show();
}

void ExternalViews::VQSNoticeView(NoticeLocationId locationId, Callback callback)
{
    if (GameDefine::useNotice)
        ShowPage(locationId == NoticeLocationId::INTRO ? Contents::Notice::Intro() : Contents::Notice::InGame(),
                 std::move(callback));
    else if (callback)
        callback(WebView::UIViewState::CLOSED, 0, "", std::nullopt);
}

void ExternalViews::VQSCustomerSupportView(CustomerSupportLocationId locationId, Callback callback)
{
    ShowPage(SupportPage(locationId), std::move(callback));
}

void ExternalViews::VQSPromotionView(int32_t locType, Callback callback)
{
    if (!callback) {
        callback = [](WebView::UIViewState state, auto&&...) {
            if (state == WebView::UIViewState::REWARDED)
                CollectPromotionRewards();
        };
    }
    ShowPage(Contents::Promotion::Location(locType), std::move(callback));
}

void ExternalViews::VQSReviewView(VelquorS::Review::UIViewDelegate callback)
{
    VelquorS::Review::Show(std::move(callback));
}

void ExternalViews::VQSGameGuideMainView(Callback callback)
{
    VQSGameGuideView(std::nullopt, std::move(callback));
}

void ExternalViews::VQSGameGuideView(std::optional<std::string_view> menuId, Callback callback)
{
    ShowPage(Contents::GameGuide(VelquorS::MaybeText(menuId)), std::move(callback));
}

void ExternalViews::VQSCouponView(Callback callback)
{
    if (GameDefine::useCoupon)
        WebView::Contents(Contents::Coupon()).Delegate(std::move(callback)).Show();
}

void ExternalViews::VQSForumView(Callback callback)
{
    ShowPage(Contents::Forum::Official(), std::move(callback));
}

std::string ExternalViews::GetForumExternalUrl()
{
    return StringExts::EqualsIgnoreCase(GameDefine::zone, "dev") ? developmentForumUrl : liveForumUrl;
}

std::string_view ExternalViews::ToLanguageCode(ids::LanguageManager_eLanguage language)
{
    static constexpr std::string_view codes[] = {"ja_jp", "ko_kr", "en_us", "zh_tw", "zh_cn", "th_th", "id_id", "ar",
                                                 "tr_tr", "fr_fr", "de_de", "es_es", "pt_pt", "ru_ru", "it_it"};
    const auto index = static_cast<size_t>(language);
    return index < std::size(codes) ? codes[index] : "en_us";
}
} // namespace Ombrine
