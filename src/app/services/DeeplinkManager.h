#pragma once
#include "app/ui/Then.h"
#include "core/patterns/Singleton.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

// Delivers the links with which outside pages return to the game. A link's host is its path without the leading "/",
// in any letter case: "game://link/exchangezrt?resultCode=0" reaches the listeners of "exchangezrt".
class DeeplinkManager : public Singleton<DeeplinkManager> {
public:
    using Query = std::map<std::string, std::string>;
    using Listener = Then<const Query&>;

    // An owner has one listener for each host; a second one is ignored, and so is an empty host.
    void RegistHostListener(std::string_view host, Listener listener);

    void DeepLinkDelegate(const std::optional<std::string>& uri);

    // Takes effect at the next registration or link, so a listener may remove itself. Nothing calls this yet.
    void RemoveHost(std::string_view host, Ref<Object> owner);

private:
    static std::string SetHost(std::string_view uri);
    static Query SetQuery(std::string_view uri);
    void FlushRemoveListener();
    void Process(const std::string& host, const Query& query);

    std::map<std::string, std::vector<Listener>> m_hostListener;
    std::vector<std::pair<std::string, Ref<Object>>> m_waitingRemoveListener;
};
