#include "app/services/DeeplinkManager.h"

#include "core/text/StringExts.h"

#include <algorithm>
#include <charconv>
#include <ranges>

// Replaces each "%" and two hexadecimal digits by their byte. Any other "%" stays.
static std::string UnescapeLinkText(std::string_view text)
{
    std::string plain;
    for (size_t at = 0; at < text.size(); ++at) {
        uint8_t byte = 0;
        const char* digits = text.data() + at + 1;
        if (text[at] == '%' && at + 2 < text.size() &&
            std::from_chars(digits, digits + 2, byte, 16).ptr == digits + 2) {
            plain += static_cast<char>(byte);
            at += 2;
        } else {
            plain += text[at];
        }
    }
    return plain;
}

static bool IsListenerOf(const DeeplinkManager::Listener& listener, const Object* owner)
{
    return static_cast<const Object*>(listener.screen) == owner;
}

void DeeplinkManager::RegistHostListener(std::string_view host, Listener listener)
{
    if (host.empty())
        return;
    FlushRemoveListener();
    std::vector<Listener>& listeners = m_hostListener[StringExts::ToCanonicalizedPath(host)];
    std::erase_if(listeners, [](const Listener& other) { return !other.screen; });
    if (std::ranges::none_of(listeners, [&](const Listener& other) { return IsListenerOf(other, listener.screen); }))
        listeners.push_back(std::move(listener));
}

void DeeplinkManager::FlushRemoveListener()
{
    for (const auto& removal : std::exchange(m_waitingRemoveListener, {}))
        std::erase_if(m_hostListener[removal.first],
                      [&](const Listener& listener) { return IsListenerOf(listener, removal.second); });
}

void DeeplinkManager::DeepLinkDelegate(const std::optional<std::string>& uri)
{
    if (!uri)
        return;
    FlushRemoveListener();
    const std::string_view link = std::string_view(*uri).substr(0, uri->find('#'));
    Process(SetHost(link), SetQuery(link));
}

std::string DeeplinkManager::SetHost(std::string_view uri)
{
    std::string_view path = uri.substr(0, uri.find('?'));
    path.remove_prefix(path.find(':') + 1);

    // In a link without a path, such as "game://exchangezrt", the authority stands for it.
    if (const size_t pathStart = path.find('/', 2); path.starts_with("//") && pathStart != path.npos)
        path.remove_prefix(pathStart);
    path.remove_prefix(std::min(path.find_first_not_of('/'), path.size()));
    return StringExts::ToCanonicalizedPath(UnescapeLinkText(path));
}

DeeplinkManager::Query DeeplinkManager::SetQuery(std::string_view uri)
{
    Query query;
    const size_t mark = uri.find('?');
    if (mark == uri.npos)
        return query;

    // A value may hold an escaped "=" or "&". Some senders escape the query as a whole, though.
    std::string text(uri.substr(mark + 1));
    if (text.find('=') == text.npos)
        text = UnescapeLinkText(text);
    for (const auto& range : std::views::split(text, '&')) {
        const std::string_view piece(range.begin(), range.end());
        if (std::ranges::count(piece, '=') != 1)
            continue;
        const size_t sign = piece.find('=');
        query[UnescapeLinkText(piece.substr(0, sign))] = UnescapeLinkText(piece.substr(sign + 1));
    }
    return query;
}

void DeeplinkManager::Process(const std::string& host, const Query& query)
{
    const auto found = m_hostListener.find(host);
    if (found == m_hostListener.end())
        return;

    // A listener may register another one.
    for (const Listener& listener : std::vector(found->second))
        listener(query);
}

// --- Nothing calls these yet ---

void DeeplinkManager::RemoveHost(std::string_view host, Ref<Object> owner)
{
    m_waitingRemoveListener.emplace_back(StringExts::ToCanonicalizedPath(host), owner);
}
