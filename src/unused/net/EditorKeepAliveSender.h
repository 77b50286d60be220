#pragma once
#include <thread>

// A developer's aid, which no part of the client makes. While it lives, a thread of its own keeps the present
// connection to the game server alive, so that the main thread may stand in a debugger.
class EditorKeepAliveSender {
public:
    EditorKeepAliveSender();

private:
    std::jthread m_thread;
};
