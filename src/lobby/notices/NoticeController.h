#pragma once
#include "core/diagnostics/NotBuilt.h"
#include "core/patterns/Singleton.h"
#include "net/web/messages/MessageFwd.h"

#include <span>

// Keeps the notices that run through the lobby's notice line.
class NoticeController : public Singleton<NoticeController> {
public:
    // Decodes the notices, adds those that have a text in the player's language, and tells the listeners.
    void SetNotice(std::span<const api::SimplicityNotice>) { return NotBuilt("NoticeController::SetNotice"); }
};
