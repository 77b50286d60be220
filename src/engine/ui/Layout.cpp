// Places the children of a Layout.
#include "engine/ui/UiInternal.h"

#include <memory_resource>

namespace engine {
using internal::Ui;
REGISTER(Layout);

void Layout::OnAttached()
{
    Ui::PartsBeside(*this).layout = this;
}

namespace internal {
static constexpr float Rounding = 0.01f; // what sums of floats may be too long by

// Layout runs in every frame, so its lists take their memory from a pool that keeps it.
static std::pmr::memory_resource* LayoutMemory()
{
    static std::pmr::unsynchronized_pool_resource pool;
    return &pool;
}

// Works out the places of the children of one Layout for one width. Corners count from the top left, y down.
struct Arranger {
    const Layout& layout;
    float width; // within the padding; 0: as wide as the children are
    std::pmr::vector<const RectTransform*> children{LayoutMemory()};
    Vec2 extent; // of what is placed

    void Column();
    void Row();
    void Grid();
    void PutLine(size_t from, size_t to, std::span<const Vec2> sizes, float top);
    void Put(const RectTransform& child, Vec2 corner, Vec2 room, Vec2 size);
};

static bool FillsAcross(const RectTransform& child)
{
    return child.anchorMin.x != child.anchorMax.x;
}

static bool FillsUpwards(const RectTransform& child)
{
    return child.anchorMin.y != child.anchorMax.y;
}

// What a child needs at a width, its own or the one that it fills.
Vec2 Ui::NeededSize(const RectTransform& child, float width)
{
    Vec2 size{std::max(width, child.least.x), std::max(child.size.y, child.least.y)};
    const Parts& parts = child.m_parts;
    if (const Text* text = parts.text; text && text->IsEnabled())
        size.y = std::max(child.least.y, text->PreferredHeight(size.x));
    if (const Layout* layout = parts.layout; layout && layout->fit && layout->IsEnabled()) {
        const Vec2 content = Arrange(child, size.x);
        size = {std::max(size.x, content.x), std::max(size.y, content.y)};
    }
    return size;
}

static Vec2 NeededSize(const RectTransform& child)
{
    return Ui::NeededSize(child, child.size.x);
}

static bool TakesRoom(Vec2 size)
{
    return size.x > 0 && size.y > 0;
}

// An empty text has a size but needs none: it is flat. What has no size of its own lies where its anchors say.
static bool TakesRoom(const RectTransform& child, Vec2 size)
{
    if (!TakesRoom(size) && TakesRoom(child.size))
        Ui::SetSlot(child, {}, size);
    return TakesRoom(size);
}

// Where its anchors do not stretch, they say where in its room a child stands.
void Arranger::Put(const RectTransform& child, Vec2 corner, Vec2 room, Vec2 size)
{
    if (FillsUpwards(child))
        size.y = std::max(size.y, room.y);
    const Vec2 free = room - size;
    Ui::SetSlot(child,
                {layout.padding + corner.x + free.x * (FillsAcross(child) ? 0 : child.anchorMin.x),
                 layout.padding + corner.y + free.y * (FillsUpwards(child) ? 0 : 1 - child.anchorMin.y)},
                size);
    extent = {std::max(extent.x, corner.x + std::max(room.x, size.x)),
              std::max(extent.y, corner.y + std::max(room.y, size.y))};
}

void Arranger::Column()
{
    if (width <= 0)
        for (const RectTransform* child : children)
            width = std::max(width, NeededSize(*child).x);
    float top = 0;
    for (const RectTransform* child : children) {
        const Vec2 size = Ui::NeededSize(*child, FillsAcross(*child) ? width : child->size.x);
        if (!TakesRoom(*child, size))
            continue;
        Put(*child, {0, top}, {width, size.y}, size);
        top += size.y + layout.spacing.y;
    }
}

void Arranger::Row()
{
    std::pmr::vector<Vec2> sizes(LayoutMemory());
    std::erase_if(children, [&](const RectTransform* child) {
        const Vec2 size = NeededSize(*child);
        if (!TakesRoom(*child, size))
            return true;
        sizes.push_back(size);
        return false;
    });
    const bool breaks = width > 0;
    if (!breaks)
        for (const Vec2& size : sizes)
            width += size.x + (&size == &sizes[0] ? 0 : layout.spacing.x);
    float top = 0;
    for (size_t from = 0; from < children.size();) {
        size_t to = from;
        float end = 0, height = 0;
        while (to < children.size() && (to == from || !breaks || end + sizes[to].x <= width + Rounding)) {
            end += sizes[to].x + layout.spacing.x;
            height = std::max(height, sizes[to++].y);
        }
        PutLine(from, to, sizes, top);
        top += height + layout.spacing.y;
        from = to;
    }
}

void Arranger::PutLine(size_t from, size_t to, std::span<const Vec2> sizes, float top)
{
    float length = (to - from - 1) * layout.spacing.x, height = 0;
    for (size_t i = from; i < to; ++i) {
        length += sizes[i].x;
        height = std::max(height, sizes[i].y);
    }
    float left = std::max(0.0f, (width - length) / 2);
    for (size_t i = from; i < to; ++i) {
        Put(*children[i], {left, top}, {sizes[i].x, height}, sizes[i]);
        left += sizes[i].x + layout.spacing.x;
    }
}

// Cells that are taken, row by row, a bit for each column.
struct Cells {
    int32_t columns;
    std::pmr::vector<uint64_t> rows{LayoutMemory()};
    int32_t row = 0, column = 0; // where the search for the next free place begins

    bool AreFree(int32_t wide, int32_t high) const
    {
        const uint64_t wanted = Mask(wide);
        for (size_t each = row; each < std::min<size_t>(row + high, rows.size()); ++each)
            if (rows[each] & wanted)
                return false;
        return true;
    }

    void Take(int32_t wide, int32_t high)
    {
        while (column + wide > columns || !AreFree(wide, high))
            if (++column >= columns) {
                column = 0;
                ++row;
            }
        if (rows.size() < size_t(row + high))
            rows.resize(row + high);
        for (int32_t each = 0; each < high; ++each)
            rows[row + each] |= Mask(wide);
    }

private:
    uint64_t Mask(int32_t wide) const { return (wide >= 64 ? ~uint64_t(0) : (uint64_t(1) << wide) - 1) << column; }
};

static int32_t CellsFor(float length, float cell, float gap)
{
    return std::max(1, static_cast<int32_t>(std::ceil((std::min(length, 1e6f) + gap - Rounding) / (cell + gap))));
}

void Arranger::Grid()
{
    const Vec2 gap = layout.spacing;
    Vec2 cell = layout.cellSize;
    for (const RectTransform* child : children) { // without a size of their own cells hold the largest child
        if (layout.cellSize.x > 0 && layout.cellSize.y > 0)
            break;
        const Vec2 size = NeededSize(*child);
        if (layout.cellSize.x <= 0)
            cell.x = std::max(cell.x, size.x);
        if (layout.cellSize.y <= 0)
            cell.y = std::max(cell.y, size.y);
    }
    if (!TakesRoom(cell))
        return;
    const int32_t columns = std::clamp(static_cast<int32_t>((width + gap.x + Rounding) / (cell.x + gap.x)), 1, 64);
    const float wide = std::max(cell.x, (width - (columns - 1) * gap.x) / columns);
    Cells cells{columns};
    for (const RectTransform* child : children) {
        const int32_t across = std::min(CellsFor(std::max(child->size.x, child->least.x), cell.x, gap.x), columns);
        Vec2 room{across * (wide + gap.x) - gap.x, 0};
        const Vec2 size = Ui::NeededSize(*child, FillsAcross(*child) ? room.x : child->size.x);
        if (!TakesRoom(*child, size))
            continue;
        const int32_t down = CellsFor(size.y, cell.y, gap.y);
        room.y = down * (cell.y + gap.y) - gap.y;
        cells.Take(across, down);
        Put(*child, {cells.column * (wide + gap.x), cells.row * (cell.y + gap.y)}, room, size);
    }
}

void Ui::SetSlot(const RectTransform& child, Vec2 corner, Vec2 size)
{
    child.m_slot = {LayoutPass::current, corner, size};
}

Vec2 Ui::Arrange(const RectTransform& rect, float width)
{
    RectTransform::Arranged& done = rect.m_arranged;
    if (done.pass == LayoutPass::current && done.width == width)
        return done.size;

    const Layout& layout = *rect.m_parts.layout;
    const float within = std::max(0.0f, width - 2 * layout.padding);
    Arranger arranger{layout, within};
    for (const Transform* child : rect.transform->Children())
        if (const RectTransform* each = RectOf(*child); each && child->object->IsActive())
            arranger.children.push_back(each);
    if (layout.kind == Layout::Kind::Row)
        arranger.Row();
    else if (layout.kind == Layout::Kind::Column)
        arranger.Column();
    else
        arranger.Grid();

    const Vec2 extent = arranger.extent;
    const float frame = extent.y > 0 ? 2 * layout.padding : 0;
    const bool isWideEnough = extent.x <= within + Rounding; // then exactly so: a width that was set reads back
    done = {LayoutPass::current, width, {isWideEnough ? width : extent.x + frame, extent.y + frame}};
    return done.size;
}
} // namespace internal
} // namespace engine
