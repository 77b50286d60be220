#include "app/widgets/CountdownText.h"

#include "core/time/DateTimeExts.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Text.h"

std::string CountdownText::CommonWords(int64_t seconds)
{
    return DateTimeExts::GetCommonRemainTime(TimeSpan::OfMilliseconds(seconds * 1000));
}

void CountdownText::Start(Text* label, Remaining remaining, Words words, Then<> over)
{
    const Ref<CountdownText> countdown = label->object->GetOrAdd<CountdownText>();
    countdown->m_remaining = std::move(remaining);
    countdown->m_words = std::move(words);
    countdown->m_over = std::move(over);
    countdown->m_shown = 0;
    countdown->OnFrame();
}

void CountdownText::StartUntil(Text* label, DateTime end, Words words, Then<> over)
{
    const auto secondsLeft = [end] {
        constexpr int64_t Second = TimeSpan::OfSeconds(1).ticks;
        return (DateTimeExts::GetRemainTime(end).ticks + Second - 1) / Second;
    };
    Start(label, secondsLeft, std::move(words), std::move(over));
}

void CountdownText::Stop(Text* label)
{
    if (const Ref<CountdownText> countdown = label->object->Get<CountdownText>())
        countdown->m_remaining = {};
}

void CountdownText::OnFrame()
{
    if (!m_remaining)
        return;
    const int64_t seconds = m_remaining();
    if (seconds <= 0) {
        m_remaining = {};
        m_over();
    } else if (seconds != m_shown) {
        m_shown = seconds;
        object->Get<Text>()->text = m_words(seconds);
    }
}
