#pragma once
#include "app/Then.h"
#include "engine/Component.h"

#include <functional>
#include <string>

// Shows a time that runs down. The label is written only when it reads differently.
class CountdownText {
public:
    using Remaining = std::function<int64_t()>;     // seconds
    using Words = std::function<std::string(int64_t seconds)>;

    // Ends with the host, when another time is started, or once nothing remains: `over` is called then.
    void Start(Component* host, Text* label, Remaining remaining, Words words, Then<> over = {});
    void Stop() { m_running.Stop(); }

private:
    static Routine Run(Ref<Text> label, Remaining remaining, Words words, Then<> over);
    RoutineHandle m_running;
};
