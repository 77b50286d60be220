#pragma once
#include "core/ids.h"
#include "core/ids/battle.h"
#include "engine/animation/Timeline.h"

// Sends a message when the cutscene passes it.
class SimpleEventItem : public TimelineEvent {
public:
    using EventDispatchType = ids::SimpleEventItem_EventDispatchType;

    void Trigger() override;

    EventDispatchType m_eventDispatchType = EventDispatchType::ToScene;
    TelegramMessage_SimpleCutscene m_eventType{}; // the message
    std::string m_eventArgs;                      // the message's text

    // Instead of sending a message, calls the method named `m_eventArgs` throughout the screen that holds the cutscene.
    bool m_useBroadcast = false;

    FIELDS_OF(SimpleEventItem, TimelineItem, m_eventDispatchType, m_eventType, m_eventArgs, m_useBroadcast)
};

// Pauses the cutscene, and then sends its message.
class SimplePause : public SimpleEventItem {
public:
    void Trigger() override;

    FIELDS_OF(SimplePause, SimpleEventItem)
};

// Makes a playing cutscene jump, and sends a message to the current scene.
class SimpleSeek : public TimelineEvent {
public:
    void Trigger() override;

    float GetJumpTime() const { return m_jumpTo ? m_jumpTo->fireTime : m_time; }

    TelegramMessage_SimpleCutscene m_eventType{}; // the message
    std::string m_eventArgs;                      // the message's text

    // The jump goes to this item, or without one to `m_time`.
    Ref<TimelineItem> m_jumpTo;
    float m_time = 0; // seconds

    // With this set the cutscene jumps at once. Otherwise its next update goes there.
    bool m_revertAll = false;

    FIELDS_OF(SimpleSeek, TimelineItem, m_eventType, m_eventArgs, m_jumpTo, m_time, m_revertAll)
};

// A point to which SimpleCutscene::PartSkip may jump, once in each play.
class SimpleSkipItem : public TimelineEvent {
public:
    void Init() { m_isSkipped = false; }

    void Trigger() override { m_isSkipped = true; }

    bool m_isSkipped = false;

    FIELDS_OF(SimpleSkipItem, TimelineItem)
};
