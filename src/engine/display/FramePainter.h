#pragma once
#include "engine/display/GpuAssets.h"
#include "engine/display/ImageFilter.h"
#include "engine/display/InterfacePainter.h"
#include "engine/display/WorldPainter.h"

namespace engine {
// Draws whole frames into a picture of its own: the cameras' views, the interface, and what components put on top.
// It owns all that drawing keeps in an OpenGL context, which must be current for as long as it lives.
class FramePainter {
public:
    enum class Quality {
        Fast,   // no multisampling or post-processing
        Smooth, // multisampling, unless the main camera does without
    };

    FramePainter();

    // Draws a frame as large as the screen and raises the cameras' events. Returns false, and logs once, when the
    // driver can't draw one of that size.
    bool Paint(Quality quality);

    // Draws the last frame into an area of the context's window, with black around it. `window` is the window's size.
    void ShowInWindow(Vec2 window, const Rect& area);

    // Returns the last frame as a texture, which lives until it is destroyed.
    Texture* Read();

    // The painter that is calling components' OnImage or OnOverlay at this moment, or null.
    static FramePainter* Filtering() { return s_filtering; }

    static FramePainter* Overlaying() { return s_overlaying; }

    // That of the frame that is being drawn, or else of the last one.
    Quality FrameQuality() const { return m_quality; }

    // These carry out the calls of Display.
    void Copy(const Texture& source, Texture& target, const Material* through, int32_t pass);
    void Box(const Rect& area, std::string_view text, Color color);

    // Only Display::Draw calls this, which nothing calls yet.
    void Draw(const Rect& area, const Texture& texture);

private:
    // Returns false when the picture that was kept is all there is to see.
    bool PaintWorld(Quality quality);

    // Copies the kept picture into the frame, unless that has been done or none is needed.
    void CopyStill();

    void ListCameras();
    void PaintCameras();
    void PaintCamera(const Ref<Camera>& camera);
    void KeepPicture(const Ref<Camera>& camera);
    void RunImageHooks(const Ref<Camera>& camera);
    void RunOverlayHooks();
    void DrawIntoWorldTarget();
    void ResolveSamples();

    static inline FramePainter* s_filtering = nullptr;
    static inline FramePainter* s_overlaying = nullptr;

    gl::Target m_picture{0};
    gl::Target m_samples{4};
    GpuAssets m_assets;
    Painter m_painter;
    WorldPainter m_world{m_assets};
    InterfacePainter m_interface{m_painter, m_assets};
    ImageFilter m_filter;

    int32_t m_width = 0;
    int32_t m_height = 0;
    Quality m_quality = Quality::Fast;

    // The last picture of the world was to have smooth edges.
    bool m_isSmooth = false;

    // The world is drawn into m_samples, and from there into m_picture.
    bool m_isMultisampled = false;

    bool m_hasFailed = false;

    // The last frame for which there was a picture.
    int32_t m_paintedFrame = -1;
    std::vector<Ref<Camera>> m_cameras;

    // What the cameras drew up to the last one that is still, and that camera. Null when nothing is kept.
    gl::Target m_still{0};
    Ref<Camera> m_stillCamera;

    // The frame begins with that picture, and has yet to get it.
    bool m_isStillToCopy = false;

    // The last frame can't stay as it is: it had another size, or showed more of the world than a kept picture.
    bool m_isRedrawDue = false;

    // What OnImage gets. Most components only pass the picture on, so it is fetched from the world's target when one
    // first reads it, and goes back there only when one has changed it.
    Ref<Texture> m_source;
    Ref<Texture> m_result;
    bool m_isSourceFetched = false;
    bool m_isResultDrawn = false;
};
} // namespace engine
