#pragma once
#include "core/patterns/CallbackListener.h"
#include "core/patterns/Singleton.h"
#include "data/messages/MessageFwd.h"

#include <span>

// Keeps the notices that run through the lobby's notice line.
class NoticeController : public Singleton<NoticeController> {
public:
    // Decodes the notices, adds those that are new, and tells the listeners. None is dropped before the game restarts,
    // because a server may send each only once. A notice that lacks the player's language is read in English.
    void SetNotice(std::span<const api::SimplicityNotice> notices);

    int32_t Count() const { return static_cast<int32_t>(m_notices.size()); }

    // Returns an empty text for an index out of range.
    std::string GetNotice(int32_t index) const;

    CallbackListener<> OnChangedNotice;

private:
    struct Entry {
        int32_t order;
        std::string text;

        bool operator==(const Entry&) const = default;
    };

    std::vector<Entry> m_notices;
};
