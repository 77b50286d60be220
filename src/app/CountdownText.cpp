#include "app/CountdownText.h"

#include "engine/ui/Text.h"

void CountdownText::Start(Component* host, Text* label, Remaining remaining, Words words, Then<> over)
{
    Stop();
    m_running = host->StartRoutine(Run(label, std::move(remaining), std::move(words), std::move(over)));
}

Routine CountdownText::Run(Ref<Text> label, Remaining remaining, Words words, Then<> over)
{
    int64_t shown = -1;
    for (int64_t seconds = remaining(); seconds > 0 && label; seconds = remaining()) {
        if (seconds != shown) label->text = words(seconds);
        shown = seconds;
        co_await NextFrame();
    }
    over();
}
