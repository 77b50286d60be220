#include "data/tables/system/HelpTable.h"

#include "app/popups/Notice.h"
#include "core/text/Global.h"
#include "sdk/views/ExternalViews.h"

namespace TableData {
void HelpTable::ShowWebView(const Row* page, AskedBy askedBy)
{
    constexpr int32_t GameGuide = 1;
    constexpr int32_t Promotion = 2;
    constexpr int32_t WebPage = 3;

    if (!page) {
        Notice("System.V_Roulette.URLError.Name", 3);
        return;
    }
    int32_t location = 0;
    if (page->viewType == GameGuide)
        Ombrine::ExternalViews::VQSGameGuideView(page->webAddressString, {}, askedBy);
    else if (page->viewType == Promotion && Ombrine::Global::TryParseInt(page->webAddressString, location))
        Ombrine::ExternalViews::VQSPromotionView(location, {}, askedBy);
    else if (page->viewType == WebPage)
        Ombrine::ExternalViews::CommonWebView(page->webAddressString, {}, askedBy);
}
} // namespace TableData
