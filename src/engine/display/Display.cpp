#include "engine/display/Display.h"

#include "engine/base/Files.h"
#include "engine/base/Systems.h"
#include "engine/display/Painter.h"
#include "engine/display/Window.h"
#include "engine/graphics/GraphicsInternal.h"
#include "engine/scene/RunningList.h"
#include "engine/system/Application.h"
#include "engine/system/Input.h"

#include <SDL_image.h>

namespace engine {
static const internal::RunningList* const s_overlays = internal::AddRunningList(
    [](const Component& component) { return (ClassInfo::Of(component).hooks & ClassInfo::Overlay) != 0; });
static Painter* s_overlay = nullptr; // while components draw on top of all

static void PaintOverlays(Painter& painter)
{
    s_overlay = &painter;
    for (size_t i = 0; i < s_overlays->components.size(); ++i) {
        try {
            s_overlays->components[i]->OnOverlay();
        } catch (...) {
            LogException("OnOverlay");
        }
    }
    s_overlay = nullptr;
}

static void PaintFrame(Painter& painter)
{
    const Device& machine = Application::Machine();
    painter.Begin({float(machine.width), float(machine.height)}, Backdrop);
    PaintWorld(painter);
    PaintInterface(painter);
    PaintOverlays(painter);
}

void ShowFrame()
{
    Painter* painter = WindowPainter();
    if (!painter)
        return;
    PaintFrame(*painter);
    SDL_RenderPresent(painter->Renderer());
}

// --- Pictures of frames ---
namespace {
using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

// The picture in memory, and who paints it: kept, so that the next one finds its texts ready.
struct Sheet {
    Sheet(int32_t width, int32_t height)
        : surface(SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_ARGB8888), SDL_FreeSurface)
    {
        SDL_Renderer* renderer = surface ? SDL_CreateSoftwareRenderer(surface.get()) : nullptr;
        if (renderer)
            painter = std::make_unique<Painter>(renderer);
    }

    Surface surface;
    std::unique_ptr<Painter> painter;
};

std::string EncodePng(SDL_Surface* surface)
{
    std::string bytes;
    SDL_RWops* stream = SDL_AllocRW();
    if (!stream)
        return {};
    stream->type = SDL_RWOPS_UNKNOWN;
    stream->hidden.unknown.data1 = &bytes;
    stream->write = [](SDL_RWops* to, const void* data, size_t size, size_t count) {
        static_cast<std::string*>(to->hidden.unknown.data1)->append(static_cast<const char*>(data), size * count);
        return count;
    };
    const bool isWritten = IMG_SavePNG_RW(surface, stream, 0) == 0;
    SDL_FreeRW(stream);
    return isWritten ? bytes : std::string();
}
} // namespace

bool Display::SaveFrame(const std::string& png)
{
    static std::unique_ptr<Sheet> sheet;
    const Device& machine = Application::Machine();
    if (!sheet || sheet->surface->w != machine.width || sheet->surface->h != machine.height)
        sheet = std::make_unique<Sheet>(machine.width, machine.height);
    if (!sheet->painter) {
        Log::Error("No picture of {} x {} can be drawn: {}", machine.width, machine.height, SDL_GetError());
        sheet.reset();
        return false;
    }
    PaintFrame(*sheet->painter);
    SDL_RenderFlush(sheet->painter->Renderer());
    const std::string bytes = EncodePng(sheet->surface.get());
    return !bytes.empty() && Files::Write(png, bytes) == FileError::None;
}

// --- Drawing by components ---
static void Write(Rect area, std::string_view text)
{
    const Lettering lettering{std::max(Application::Machine().height / 45, 8)};
    const std::string written(text);
    const float width = Painter::Width(written, lettering), squeeze = width > area.width ? area.width / width : 1;
    const Vec2 corner{area.x + (area.width - width * squeeze) / 2,
                      area.y + (area.height + Painter::Height(lettering)) / 2};
    if (width > 0)
        s_overlay->Write(written, lettering, {corner}, squeeze, {});
}

void Display::Box(Rect area, std::string_view text, Color color)
{
    if (!s_overlay)
        return;
    s_overlay->Box(area, 4, color);
    Write(area, text);
}

static bool Contains(const Rect& area, Vec2 point)
{
    return point.x >= area.x && point.x < area.x + area.width && point.y >= area.y && point.y < area.y + area.height;
}

bool Display::Button(Rect area, std::string_view text)
{
    static Vec2 pressed; // where the finger went down
    Box(area, text, {0.28f, 0.34f, 0.44f, 0.9f});
    const bool isShown = s_overlay && (!internal::HasWindow() || s_overlay == WindowPainter());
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

void Display::Draw(Rect area, const Texture& texture)
{
    if (!s_overlay)
        return;
    const internal::Pixels& pixels = internal::PixelsOf(texture);
    if (pixels.isStandIn)
        return Box(area, texture.name, pixels.color);
    const float right = area.x + area.width, top = area.y + area.height;
    s_overlay->Picture(texture, {0, 0, 1, 1}, {{{area.x, area.y}, {area.x, top}, {right, top}, {right, area.y}}}, {});
}

// The target keeps its size; materials are not drawn, so the picture passes unchanged.
void Display::Copy(const Texture& source, Texture& target, const Material*, int32_t)
{
    if (&source == &target)
        return;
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
} // namespace engine
