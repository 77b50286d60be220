#pragma once
#include <memory>

struct Telegram;

// An observer of the TelegramCenter. Its registrations end when its memory is freed. For a component that is too late,
// so it must unregister itself in OnDisabled or OnDestroyed.
class IHandleMessage {
public:
    IHandleMessage() = default;
    virtual ~IHandleMessage() = default;

    // A copy starts without registrations.
    IHandleMessage(const IHandleMessage&) {}

    IHandleMessage& operator=(const IHandleMessage&) { return *this; }

    virtual void HandleMessage(const Telegram& telegram) = 0;

private:
    friend class TelegramCenter;

    // Points at this object without owning it. The center's weak references expire with this member.
    std::shared_ptr<IHandleMessage> m_self;
};

// A handler that a scene asks before it handles a telegram itself.
struct IHandleMessage2 {
    virtual ~IHandleMessage2() = default;

    // Returns true when it has consumed the telegram.
    virtual bool HandleMessage(const Telegram& telegram) = 0;
};
