#include "sdk/views/ExternalViews.h"

#include "app/popups/Notice.h"
#include "app/services/GameDefine.h"
#include "app/settings/LanguageManager.h"
#include "app/ui/UIManager.h"
#include "core/ids/scenes.h"
#include "core/text/StringDefine.h"
#include "core/text/StringExts.h"
#include "data/model/account/MyInfo.h"
#include "data/tables/texts/StringTable.h"
#include "economy/purchase/VyrIAPManager.h"
#include "engine/system/Browser.h"

namespace Ombrine {
using VelquorS::Contents;
using VelquorS::WebView;

// On a phone the publisher's SDK knows where its pages lie.
static std::string AddressOfPage(const Contents& page)
{
    std::string detail;
    for (const auto& [key, value] : page.data)
        detail = value.value_or(detail);
    return fmt::format("{}{}.html#{}", ExternalViews::publisherPages, page.Name, detail);
}

// Adds the player's language to a page's address. Servers that have their pages in one language ignore it.
static std::string InPlayersLanguage(std::string url)
{
    const size_t end = std::min(url.find('#'), url.size());
    const char separator = url.find('?') < end ? '&' : '?';
    return url.insert(end, fmt::format("{}lang={}", separator, LanguageManager::GetLanguageName()));
}

void ExternalViews::OpenInBrowser(const std::string& url)
{
    engine::OpenInBrowser(url, [] { Notice("Game.Page.NoBrowser", 3); });
}

static void ShowPage(Contents page, ExternalViews::Callback callback, AskedBy askedBy)
{
    if (askedBy == AskedBy::Player)
        ExternalViews::OpenInBrowser(InPlayersLanguage(AddressOfPage(page)));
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

void ExternalViews::CommonWebView(std::string_view url, std::function<void()> closeAction, AskedBy askedBy)
{
    if (url.empty())
        return;
    if (askedBy == AskedBy::Player)
        OpenInBrowser(InPlayersLanguage(std::string(url)));

    // The kit forgets a delegate when its view has closed, so the action runs once.
    const auto report = [closeAction = std::move(closeAction)](WebView::UIViewState state, auto&&...) {
        if (state == WebView::UIViewState::CLOSED && closeAction)
            closeAction();
    };
    WebView::Contents(std::string(url)).Delegate(report).Config({.useDim = true}).Show();
}

void ExternalViews::VQSNoticeView(NoticeLocationId locationId, Callback callback, AskedBy askedBy)
{
    if (GameDefine::useNotice)
        ShowPage(locationId == NoticeLocationId::INTRO ? Contents::Notice::Intro() : Contents::Notice::InGame(),
                 std::move(callback), askedBy);
    else if (callback)
        callback(WebView::UIViewState::CLOSED, 0, "", std::nullopt);
}

void ExternalViews::VQSCustomerSupportView(CustomerSupportLocationId locationId, Callback callback)
{
    ShowPage(SupportPage(locationId), std::move(callback), AskedBy::Player);
}

void ExternalViews::VQSPromotionView(int32_t locType, Callback callback, AskedBy askedBy)
{
    if (!callback) {
        callback = [](WebView::UIViewState state, auto&&...) {
            if (state == WebView::UIViewState::REWARDED)
                CollectPromotionRewards();
        };
    }
    ShowPage(Contents::Promotion::Location(locType), std::move(callback), askedBy);
}

void ExternalViews::VQSReviewView(VelquorS::Review::UIViewDelegate callback)
{
    VelquorS::Review::Show(std::move(callback));
}

void ExternalViews::VQSGameGuideMainView(Callback callback)
{
    VQSGameGuideView(std::nullopt, std::move(callback), AskedBy::Player);
}

void ExternalViews::VQSGameGuideView(std::optional<std::string_view> menuId, Callback callback, AskedBy askedBy)
{
    ShowPage(Contents::GameGuide(VelquorS::MaybeText(menuId)), std::move(callback), askedBy);
}

void ExternalViews::VQSCouponView(Callback callback)
{
    if (GameDefine::useCoupon)
        ShowPage(Contents::Coupon(), std::move(callback), AskedBy::Player);
}

void ExternalViews::VQSForumView(Callback callback)
{
    ShowPage(Contents::Forum::Official(), std::move(callback), AskedBy::Player);
}

// --- Nothing calls these yet ---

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
