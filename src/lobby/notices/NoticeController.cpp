#include "lobby/notices/NoticeController.h"

#include "app/settings/LanguageManager.h"
#include "core/io/SecureKey.h"
#include "data/messages/LobbyMessages.h"

// Returns an empty text when the notice can't be read.
static std::string TextOf(const api::SimplicityNotice& notice)
{
    for (const std::string& language : {LanguageManager::GetLanguageName(), std::string("en")})
        if (const auto text = SecureKey::GetMessage(notice.Message, language); text && !text->empty())
            return *text;
    return {};
}

void NoticeController::SetNotice(std::span<const api::SimplicityNotice> notices)
{
    for (const api::SimplicityNotice& notice : notices) {
        const Entry entry{notice.Order, TextOf(notice)};
        Log::Info("[Notice]: {}", entry.text);
        if (!entry.text.empty() && std::ranges::count(m_notices, entry) == 0)
            m_notices.push_back(entry);
    }
    std::ranges::stable_sort(m_notices, {}, &Entry::order);
    OnChangedNotice.Invoke();
}

std::string NoticeController::GetNotice(int32_t index) const
{
    return index >= 0 && index < Count() ? m_notices[index].text : std::string();
}
