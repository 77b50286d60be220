#include "engine/display/Display.h"

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Reset.h"
#include "engine/display/FramePainter.h"
#include "engine/display/OffscreenContext.h"
#include "engine/display/Window.h"
#include "engine/graphics/Texture.h"
#include "engine/math/Palette.h"
#include "engine/system/Clock.h"
#include "engine/system/Input.h"

namespace engine {
namespace {
// Draws the pictures of a program without a window.
struct Offscreen {
    OffscreenContext context;
    std::optional<FramePainter> painter;
};

// It is never destroyed at the program's end, when the driver may be gone already.
Offscreen* s_offscreen = nullptr;

bool s_isCapturing = false;

// The last frame that was to show the picture before it.
int32_t s_keptFrame = -1;
const bool s_resetsKeptFrame = OnReset([] { s_keptFrame = -1; });
} // namespace

FramePainter* internal::OffscreenPainter()
{
    if (!s_offscreen) {
        s_offscreen = new Offscreen;
        if (s_offscreen->context.IsOpen())
            s_offscreen->painter.emplace();
        else
            Log::Warning("There is no driver for OpenGL ES 3, so no picture is drawn");
    }
    return s_offscreen->painter ? &*s_offscreen->painter : nullptr;
}

void internal::CloseOffscreenPainter()
{
    delete std::exchange(s_offscreen, nullptr);
}

Texture* Display::Capture()
{
    FramePainter* painter = WindowPainter() ? WindowPainter() : internal::OffscreenPainter();
    if (!painter)
        return nullptr;
    s_isCapturing = true;
    const bool isPainted = painter->Paint(FramePainter::Quality::Smooth);
    s_isCapturing = false;
    return isPainted ? painter->Read() : nullptr;
}

bool Display::SaveFrame(const std::string& png)
{
    Texture* frame = Capture();
    if (!frame)
        return false;
    for (uint32_t& pixel : internal::PixelsOf(*frame).pixels)
        pixel |= 0xff000000;
    const std::string bytes = frame->EncodePng();
    DestroyNow(frame);
    return !bytes.empty() && Files::Write(png, bytes) == FileError::None;
}

void Display::KeepPicture()
{
    s_keptFrame = Clock::FrameCount();
}

bool Display::KeepsPicture()
{
    return s_keptFrame == Clock::FrameCount();
}

void Display::Box(Rect area, std::string_view text, Color color)
{
    if (FramePainter* painter = FramePainter::Overlaying())
        painter->Box(area, text, color);
}

static bool Contains(const Rect& area, Vec2 point)
{
    return point.x >= area.x && point.x < area.x + area.width && point.y >= area.y && point.y < area.y + area.height;
}

bool Display::Button(Rect area, std::string_view text)
{
    static Vec2 pressed; // where the finger went down
    Box(area, text, palette::Faded(palette::Raised, 0.9f));

    // A picture that is taken beside the window's frame must not click a second time.
    const bool isShown = FramePainter::Overlaying() && !(s_isCapturing && WindowPainter());
    bool isClicked = false;
    for (const Touch& touch : Input::Touches()) {
        if (!isShown || !Contains(area, touch.position))
            continue;
        if (touch.phase == Touch::Phase::Began)
            pressed = touch.position;
        isClicked |= touch.phase == Touch::Phase::Ended && Contains(area, pressed);
    }
    return isClicked;
}

bool Display::IsFast()
{
    const FramePainter* painter = FramePainter::Filtering();
    return painter && painter->FrameQuality() == FramePainter::Quality::Fast;
}

void Display::Copy(const Texture& source, Texture& target, const Material* through, int32_t pass)
{
    if (&source == &target)
        return;
    if (FramePainter* painter = FramePainter::Filtering())
        return painter->Copy(source, target, through, pass);
    const internal::Pixels& from = internal::PixelsOf(source);
    internal::Pixels& to = internal::PixelsOf(target);
    to.color = from.color;
    to.isStandIn = from.isStandIn;
    ++to.version;
    to.pixels.resize(from.pixels.empty() ? 0 : size_t(target.width) * target.height);
    if (to.pixels.empty())
        return;
    for (int32_t y = 0; y < target.height; ++y) {
        const uint32_t* row = &from.pixels[size_t(int64_t(y) * source.height / target.height) * source.width];
        for (int32_t x = 0; x < target.width; ++x)
            to.pixels[size_t(y) * target.width + x] = row[int64_t(x) * source.width / target.width];
    }
}

// --- Nothing calls these yet ---

void Display::Draw(Rect area, const Texture& texture)
{
    if (FramePainter* painter = FramePainter::Overlaying())
        painter->Draw(area, texture);
}
} // namespace engine
