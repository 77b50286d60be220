#include "engine/display/FramePainter.h"

#include "engine/base/Log.h"
#include "engine/display/Display.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Texture.h"
#include "engine/math/Palette.h"
#include "engine/scene/RunningList.h"
#include "engine/scene/SceneObject.h"
#include "engine/system/Application.h"
#include "engine/system/Clock.h"

#include <malloc.h>

namespace engine {
RUNNING_LIST(Camera);

static const internal::RunningList* const s_overlays = internal::AddRunningList(
    [](const Component& component) { return (ClassInfo::Of(component).hooks & ClassInfo::Overlay) != 0; });

static uint32_t Unpremultiplied(uint32_t pixel)
{
    const uint32_t alpha = pixel >> 24;
    if (alpha == 0 || alpha == 255)
        return pixel;
    const auto channel = [&](int32_t shift) { return std::min((pixel >> shift & 255) * 255 / alpha, 255u) << shift; };
    return alpha << 24 | channel(16) | channel(8) | channel(0);
}

FramePainter::FramePainter()
{
    // The software driver frees and takes megabytes in each frame. Handing them back to the system each time would
    // more than double the frame's cost.
    if (gl::IsSoftware()) {
        mallopt(M_TRIM_THRESHOLD, 256 << 20);
        mallopt(M_MMAP_THRESHOLD, 32 << 20);
    }
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
}

bool FramePainter::Paint(Quality quality)
{
    const Device& screen = Application::Machine();

    // Without a window, the last picture may be an old one.
    const bool isPictureRecent = Clock::FrameCount() - std::exchange(m_paintedFrame, Clock::FrameCount()) <= 1;
    const bool hasPicture = m_width == screen.width && m_height == screen.height && !m_hasFailed;
    if (Display::KeepsPicture() && isPictureRecent && hasPicture)
        return true;
    if (m_width != screen.width || m_height != screen.height) {
        m_stillCamera = nullptr;
        m_isRedrawDue = true;
    }
    m_width = screen.width;
    m_height = screen.height;
    m_quality = quality;
    const bool hasFailedBefore = std::exchange(m_hasFailed, !m_picture.DrawInto(m_width, m_height));
    if (m_hasFailed) {
        if (!hasFailedBefore)
            Log::Error("No picture of {} x {} can be drawn", m_width, m_height);
        return false;
    }
    m_assets.BeginFrame();
    m_isStillToCopy = false;
    const bool isWorldPainted = !m_interface.HidesWorld() && PaintWorld(quality);
    const bool isRedrawDue = std::exchange(m_isRedrawDue, isWorldPainted);

    m_painter.Begin({float(m_width), float(m_height)});
    m_interface.Paint();
    RunOverlayHooks();

    // When nothing has changed, the last frame stays as it is.
    if (isWorldPainted || isRedrawDue || m_painter.HasChanged()) {
        CopyStill();
        m_painter.Draw();
    }
    return true;
}

bool FramePainter::PaintWorld(Quality quality)
{
    const Ref<Camera> main = Camera::Main();
    const bool isSmooth = quality == Quality::Smooth && (!main || main->smoothEdges);
    if (std::exchange(m_isSmooth, isSmooth) != isSmooth)
        m_stillCamera = nullptr;
    ListCameras();

    // Up to the last still camera, there is nothing new to see.
    const auto lastStill =
        std::find_if(m_cameras.rbegin(), m_cameras.rend(), [](const Ref<Camera>& camera) { return camera->still; });
    if (lastStill != m_cameras.rend() && *lastStill == m_stillCamera) {
        m_isMultisampled = false;
        m_isStillToCopy = true;
        m_cameras.erase(m_cameras.begin(), lastStill.base());
        PaintCameras();
        return !m_isStillToCopy;
    }

    m_stillCamera = nullptr;
    m_isMultisampled = isSmooth && internal::Running<Camera>().size() > 0 && m_samples.DrawInto(m_width, m_height);
    DrawIntoWorldTarget();
    glClearColor(palette::Night.r, palette::Night.g, palette::Night.b, 1);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
    PaintCameras();
    ResolveSamples();
    return true;
}

void FramePainter::CopyStill()
{
    if (!std::exchange(m_isStillToCopy, false))
        return;
    m_picture.DrawInto(m_width, m_height);
    m_still.CopyOut();
}

void FramePainter::DrawIntoWorldTarget()
{
    (m_isMultisampled ? m_samples : m_picture).DrawInto(m_width, m_height);
}

void FramePainter::ResolveSamples()
{
    m_picture.DrawInto(m_width, m_height);
    if (m_isMultisampled)
        m_samples.CopyOut();
}

void FramePainter::ListCameras()
{
    m_cameras.clear();
    for (Camera* camera : internal::Running<Camera>())
        if (!camera->overlay)
            m_cameras.push_back(camera);
    std::ranges::sort(m_cameras, {},
                      [](const Ref<Camera>& camera) { return std::pair(camera->depth, camera->InstanceId()); });
}

// A camera's events may destroy any camera, and change any stack.
void FramePainter::PaintCameras()
{
    for (const Ref<Camera>& base : m_cameras) {
        if (!base || !base->IsRunning())
            continue;
        PaintCamera(base);
        for (size_t i = 0; base && i < base->stack.size(); ++i)
            if (const Ref<Camera> above = base->stack[i]; above && above->IsRunning() && above->overlay)
                PaintCamera(above);
        if (base && base->still)
            KeepPicture(base);
    }
}

void FramePainter::KeepPicture(const Ref<Camera>& camera)
{
    CopyStill();
    ResolveSamples();
    if (m_still.DrawInto(m_width, m_height)) {
        m_picture.CopyOut();
        m_stillCamera = camera;
    }
    DrawIntoWorldTarget();
}

void FramePainter::PaintCamera(const Ref<Camera>& camera)
{
    camera->beforeDrawing.Raise();
    if (!camera)
        return;

    // A camera that sees nothing is there for the effects on its picture.
    if (camera->layers != 0 || camera->clear != Camera::Clear::Nothing) {
        CopyStill();
        m_world.Paint(*camera, m_isMultisampled);
    }
    RunImageHooks(camera);
    if (camera)
        camera->afterDrawing.Raise();
}

void FramePainter::RunImageHooks(const Ref<Camera>& camera)
{
    for (Ref<Texture>* frame : {&m_source, &m_result}) {
        if (!*frame)
            *frame = new Texture;
        (*frame)->width = m_width;
        (*frame)->height = m_height;
    }
    m_isSourceFetched = false;
    bool isChanged = false;
    s_filtering = this;
    for (size_t i = 0; camera && i < camera->object->Components().size(); ++i) {
        Component& component = *camera->object->Components()[i];
        m_isResultDrawn = false;
        try {
            if (component.IsRunning())
                component.OnImage(*m_source, *m_result);
        } catch (...) {
            LogException("OnImage");
        }
        if (!m_isResultDrawn)
            continue;
        std::swap(m_source, m_result);
        m_isSourceFetched = true;
        isChanged = true;
    }
    s_filtering = nullptr;
    DrawIntoWorldTarget();
    if (isChanged)
        m_filter.Draw(m_assets.ImageOf(*m_source), {}, nullptr, 0);
}

void FramePainter::Copy(const Texture& source, Texture& target, const Material* through, int32_t pass)
{
    if (&source == m_source && &target == m_result && !through) {
        m_isResultDrawn = false;
        return;
    }
    CopyStill();

    // A material may blend its source over the picture so far.
    const bool blendsOverFrame = &target == m_result && through && &source != m_source && !m_isResultDrawn;
    if ((&source == m_source || blendsOverFrame) && !std::exchange(m_isSourceFetched, true)) {
        ResolveSamples();
        m_assets.ImageOf(*m_source).DrawInto();
        m_picture.CopyOut();
    }
    const gl::Image& image = m_assets.ImageOf(source);
    m_assets.ImageOf(target).DrawInto();
    if (blendsOverFrame)
        m_filter.Draw(m_assets.ImageOf(*m_source), {}, nullptr, 0);
    m_filter.Draw(image, {float(source.width), float(source.height)}, through, pass);
    internal::PixelsOf(target).isStandIn = false;
    m_isResultDrawn |= &target == m_result;
}

void FramePainter::RunOverlayHooks()
{
    s_overlaying = this;
    for (size_t i = 0; i < s_overlays->components.size(); ++i) {
        try {
            s_overlays->components[i]->OnOverlay();
        } catch (...) {
            LogException("OnOverlay");
        }
    }
    s_overlaying = nullptr;
}

void FramePainter::Box(const Rect& area, std::string_view text, Color color)
{
    m_interface.PaintLabelledBox(Quad::Of(area), color, text, std::max(m_height / 45, 8));
}

void FramePainter::ShowInWindow(Vec2 window, const Rect& area)
{
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    if (area.width < window.x || area.height < window.y) {
        glClearColor(0, 0, 0, 1);
        glClear(GL_COLOR_BUFFER_BIT);
    }

    // The picture is drawn because OpenGL ES copies nothing into a window with samples, and a driver can be set to give
    // every window some. Only a scaled picture needs the filter, which is slow without a graphics card.
    const gl::Image& picture = m_picture.AsImage();
    const GLint filter = area.width == m_width && area.height == m_height ? GL_NEAREST : GL_LINEAR;
    picture.Bind();
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, filter);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, filter);
    glViewport(GLint(area.x), GLint(area.y), GLsizei(area.width), GLsizei(area.height));
    m_filter.Draw(picture, {}, nullptr, 0);
}

Texture* FramePainter::Read()
{
    Texture* texture = Texture::Create(m_width, m_height);
    std::vector<uint32_t>& pixels = internal::PixelsOf(*texture).pixels;
    m_picture.DrawInto(m_width, m_height);
    for (int32_t y = 0; y < texture->height; ++y)
        glReadPixels(0, m_height - 1 - y, texture->width, 1, GL_RGBA, GL_UNSIGNED_BYTE,
                     &pixels[size_t(y) * texture->width]);
    std::ranges::transform(pixels, pixels.begin(), Unpremultiplied);
    return texture;
}

// --- Nothing calls these yet ---

void FramePainter::Draw(const Rect& area, const Texture& texture)
{
    const internal::Pixels& pixels = internal::PixelsOf(texture);
    if (pixels.isStandIn)
        return Box(area, texture.name, pixels.color);
    m_painter.Box(Quad::Of(area), {.picture = &m_assets.ImageOf(texture)}, {});
}
} // namespace engine
