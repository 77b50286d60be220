#include "sdk/views/ExternalViews.h"

#include "core/diagnostics/NotBuilt.h"

namespace Ombrine {
void ExternalViews::CommonWebView(std::string_view, std::function<void()>)
{
    return NotBuilt("ExternalViews::CommonWebView");
}

void ExternalViews::VQSPromotionView(int32_t)
{
    return NotBuilt("ExternalViews::VQSPromotionView");
}

void ExternalViews::VQSGameGuideView(std::string_view)
{
    return NotBuilt("ExternalViews::VQSGameGuideView");
}
} // namespace Ombrine
