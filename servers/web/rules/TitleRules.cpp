// The title that an account shows.
#include "data/messages/AccountMessages.h"
#include "servers/web/WebRule.h"

namespace servers::title_rules {
AccountTitleInfoResponse Owned(Call& call)
{
    return {.AccountTitleList = call.account.titles, .AccountTitleBGList = call.account.titleBackgrounds};
}

AccountTitleUpdateResponse Choose(Call& call, const AccountTitleUpdateRequest& request)
{
    const bool ownsTitle = std::ranges::any_of(call.account.titles, [&](const AccountTitleIndexInfo& title) {
        return title.AccountTitleIndex == request.AccountTitleIndex && title.ItemNo == request.AccountTitleItemNo;
    });
    const bool ownsBanner = std::ranges::any_of(call.account.titleBackgrounds, [&](const auto& banner) {
        return banner.AccountTitleBGIndex == request.AccountTitleBGIndex &&
               banner.ItemNo == request.AccountTitleBGItemNo;
    });
    if (!ownsTitle || !ownsBanner)
        throw Refusal{Refusal::BadRequest, "The account doesn't own this title or banner."};
    call.account.title = {request.AccountTitleIndex, request.AccountTitleItemNo, request.AccountTitleBGIndex,
                          request.AccountTitleBGItemNo, request.AccountTitleColorIndex};
    return {.AccountTitleInfo = call.account.title};
}

const bool s_registered = AddWebRules({
    {"accountTitle/info", Owned},
    {"accountTitle/update", Choose},
});
} // namespace servers::title_rules
