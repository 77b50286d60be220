#pragma once

namespace engine {
// An OpenGL ES 3 context that needs neither a window nor a display. It is current on this thread while it lives.
class OffscreenContext {
public:
    OffscreenContext();
    ~OffscreenContext();
    OffscreenContext(const OffscreenContext&) = delete;

    // False when the machine has no driver that can give one.
    bool IsOpen() const { return m_isCurrent; }

private:
    void* m_display = nullptr;
    void* m_context = nullptr;
    bool m_isCurrent = false;
};
} // namespace engine
