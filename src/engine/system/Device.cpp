// What the engine knows of the machine, and what it asks of it: resolution, clipboard and vibration.
#include "engine/base/Log.h"
#include "engine/base/Reset.h"
#include "engine/display/Window.h"
#include "engine/system/Application.h"

#include <SDL.h>

namespace engine {
static Device s_machine;
static std::string s_clipboard; // of a program without a window
static const bool s_resetsDevice = OnReset(
    [] {
        s_machine = {};
        s_clipboard.clear();
    },
    true);

Device& Application::Machine()
{
    return s_machine;
}

void Application::SetResolution(int32_t width, int32_t height, bool fullScreen)
{
    if (width <= 0 || height <= 0)
        return;
    s_machine.width = width;
    s_machine.height = height;
    s_machine.safeArea = {0, 0, float(width), float(height)};
    s_machine.fullScreen = fullScreen;
}

void Application::SetClipboard(std::string text)
{
    if (internal::HasWindow())
        SDL_SetClipboardText(text.c_str());
    else
        s_clipboard = std::move(text);
}

std::string Application::Clipboard()
{
    if (!internal::HasWindow())
        return s_clipboard;
    const std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), SDL_free);
    return text ? text.get() : "";
}

void Application::Vibrate(int32_t milliseconds)
{
    ShakePads(milliseconds);
}
} // namespace engine
