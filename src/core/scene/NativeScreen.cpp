#include "core/scene/NativeScreen.h"

#include "engine/system/Application.h"

#include <optional>

namespace {
struct Size {
    int32_t width, height;
};

std::optional<Size> s_size;
const bool s_resetsNativeScreen = OnReset([] { s_size.reset(); }, true);

// Whoever changes the resolution asks for this size before.
Size& Native()
{
    if (!s_size)
        NativeScreen::Record();
    return *s_size;
}
} // namespace

void NativeScreen::Record()
{
    s_size = {Application::Machine().width, Application::Machine().height};
}

int32_t NativeScreen::width()
{
    return Native().width;
}

int32_t NativeScreen::height()
{
    return Native().height;
}

void NativeScreen::CheckScreenOrientation()
{
    Size& native = Native();
    const Device& screen = Application::Machine();
    if (screen.width >= screen.height)
        return;
    if (native.width < native.height)
        std::swap(native.width, native.height);
    Application::SetResolution(screen.height, screen.width, true);
}
