#pragma once
#include "engine/display/Typesetter.h"
#include "engine/ui/DrawList.h"

namespace engine {
class GpuAssets;

// Paints the graphics of all canvases, in the order in which these hand them over, and the bars of scroll areas.
class InterfacePainter {
public:
    InterfacePainter(Painter& painter, GpuAssets& assets) : m_painter(painter), m_assets(assets) {}

    // Whether a page covers the whole screen, so that the world doesn't show.
    bool HidesWorld() { return Collect(); }

    // Needs the painter to have begun.
    void Paint();

    // Paints a round box with a line of text in its middle, which is at most `size` pixels high.
    void PaintLabelledBox(const Quad& quad, Color color, std::string_view text, float size);

private:
    // A graphic with all that is needed to paint it.
    struct Item {
        const internal::DrawnGraphic& drawn;
        Quad quad;
        BoxShape shape;
        Brush brush;
    };

    // Lists the graphics from back to front, without those below a page that hides all. Returns whether there is one.
    bool Collect();

    void PaintGraphic(const internal::DrawnGraphic& drawn);
    void PaintText(const Item& item, const Text& label);
    void PaintSprite(const Item& item, const Sprite& sprite);
    void PaintSkeleton(Item item, const SkeletonData& data);
    void PaintTexture(Item item, const Texture& texture, std::string_view name);
    void PaintIcon(const Item& item, const Asset& owner, std::string_view icon, Color color);
    void PaintStandIn(Item item, std::string_view name, Color color);
    void PaintScrollBar(const ScrollArea& area, const internal::DrawnGraphic& inside);

    Painter& m_painter;
    GpuAssets& m_assets;
    Typesetter m_typesetter;
    std::vector<internal::DrawnGraphic> m_graphics;
};
} // namespace engine
