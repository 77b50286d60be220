#include "engine/ui/ScrollGrid.h"

#include "engine/base/Reset.h"
#include "engine/scene/RunningList.h"
#include "engine/scene/SceneInternal.h"
#include "engine/system/Application.h"
#include "engine/templates/Template.h"
#include "engine/ui/UiInternal.h"

namespace engine {
using internal::Ui;
REGISTER(GridCell);
REGISTER(ScrollGrid);

void GridCell::OnAttached()
{
    Ui::PartsBeside(*this);
}

// On the object of every cell: tells the grid of a tap on it.
struct CellTap : Component, TapHandler {
    void OnPointerClick(const PointerEvent&) override
    {
        if (Ui::IsUsable(*this))
            Ui::Choose(*object);
    }
};

void internal::Ui::Choose(SceneObject& cell)
{
    const Ref<ScrollGrid> grid = cell.FindAbove<ScrollGrid>();
    const Ref<GridCell> tapped = cell.Get<GridCell>();
    if (!grid || !tapped)
        return;
    const int32_t entry = tapped->index;
    CallBound(*grid, entry);
    if (grid)
        grid->chosen.Raise(entry);
}

// The plain cells of each class, made once.
static std::map<const ClassInfo*, Ref<SceneObject>> s_plain;
static const bool s_resetsScrollGrid = OnReset([] { s_plain.clear(); });

GridCell* ScrollGrid::Source()
{
    if (cell)
        return cell;
    Ref<SceneObject>& plain = s_plain[m_cellType];
    if (!plain)
        plain = Template::Plain(*m_cellType, m_cellType->name);
    return plain->Get<GridCell>();
}

bool ScrollGrid::IsSideways() const
{
    return horizontal && !vertical;
}

void ScrollGrid::Fill(const ClassInfo& type, int32_t count, Update update)
{
    if (!content)
        MakeContent();
    if (m_cellType && m_cellType != &type && !cell)
        DropCells();
    AdoptCells();
    m_cellType = &type;
    m_entryCount = count;
    m_update = std::make_shared<Update>(std::move(update));
    Arrange();
    ShowCells(true);
}

void ScrollGrid::Relayout()
{
    if (!m_cellType || !content)
        return;
    Arrange();
    ShowCells(false);
}

// Those that were copied along with the grid, and the one in its tree that serves as the model.
void ScrollGrid::AdoptCells()
{
    for (const Transform* child : content->transform->Children())
        if (!m_cellType && child->object->Get<CellTap>())
            m_spare.push_back(child->object->Get<GridCell>());
    if (!cell)
        return;
    RectTransform& rect = Ui::NeedRect(*cell->transform);
    if (!cell->object->Get<CellTap>())
        m_modelSize = rect.LaidOutSize();
    if (internal::IsTemplate(*cell->object) || cell->object->Get<CellTap>())
        return;
    cell->transform->SetParent(content->transform, Keep::Local);
    cell->object->Add<CellTap>();
    m_spare.push_back(cell);
}

void ScrollGrid::DropCells()
{
    m_spare.insert(m_spare.end(), m_shown.begin(), m_shown.end());
    for (const Ref<GridCell>& each : m_spare)
        if (each)
            DestroyNow(each->object);
    m_shown.clear();
    m_spare.clear();
}

void ScrollGrid::MakeContent()
{
    content = SceneObject::Create("Content", transform)->Add<RectTransform>();
    content->anchorMin = {0, IsSideways() ? 0.0f : 1.0f};
    content->anchorMax = {IsSideways() ? 0.0f : 1.0f, 1};
    content->pivot = {0, 1};
    content->size = {0, 0};
}

// The size of the cells, and of the content with all entries. What was scrolled to stays where it is, unless the list
// ends before.
void ScrollGrid::Arrange()
{
    m_viewSize = Ui::RectAbove(*content->transform)->LaidOutSize();
    m_cellsPerLine = std::max(1, cellsAcross);
    if (m_entryCount > 0)
        MeasureCells();
    const int32_t lines = (m_entryCount + m_cellsPerLine - 1) / m_cellsPerLine;
    if (IsSideways())
        content->SetWidth(std::max(0.0f, lines * (m_cellSize.x + spacing.x) - spacing.x));
    else
        content->SetHeight(std::max(0.0f, lines * (m_cellSize.y + spacing.y) - spacing.y));
    const Vec2 offset = Offset(), range = Range();
    if (offset.x > range.x || offset.y > range.y)
        SetOffset({std::min(offset.x, range.x), std::min(offset.y, range.y)});
    for (const Ref<GridCell>& each : m_shown)
        if (each)
            Place(*each);
}

void ScrollGrid::MeasureCells()
{
    const Vec2 model = cell ? m_modelSize : Ui::RectOf(*Source()->transform)->LaidOutSize();
    m_cellSize = {cellSize.x > 0 ? cellSize.x : model.x, cellSize.y > 0 ? cellSize.y : model.y};
}

GridCell* ScrollGrid::TakeCell()
{
    while (!m_spare.empty()) {
        const Ref<GridCell> spare = m_spare.back();
        m_spare.pop_back();
        if (spare)
            return spare;
    }
    SceneObject* object = Instantiate(Source()->object, content->transform);
    object->GetOrAdd<CellTap>();
    return object->Get<GridCell>();
}

void ScrollGrid::Place(GridCell& each)
{
    const int32_t line = each.index / m_cellsPerLine, lane = each.index % m_cellsPerLine;
    const Vec2 step = m_cellSize + spacing,
               corner{(IsSideways() ? line : lane) * step.x, (IsSideways() ? lane : line) * step.y};
    RectTransform& rect = *Ui::RectOf(*each.transform);
    rect.anchorMin = rect.anchorMax = {0, 1};
    rect.size = m_cellSize;
    rect.position = {corner.x + rect.pivot.x * m_cellSize.x, -corner.y - (1 - rect.pivot.y) * m_cellSize.y};
}

// A cell may fill its grid anew while it is being filled.
void ScrollGrid::UpdateCell(GridCell& each)
{
    const std::shared_ptr<const Update> update = m_update;
    if (each.index < 0 || each.index >= m_entryCount)
        return;
    try {
        (*update)(each);
    } catch (...) {
        LogException(fmt::format("{}::UpdateContent", m_cellType->name));
    }
}

// How far the grid reaches beyond the rectangle in which its cells scroll: they are seen there, too.
struct Margin {
    float before = 0, after = 0;
};

static Margin MarginOf(const ScrollGrid& grid, bool isSideways)
{
    const internal::LayoutPass pass;
    const RectTransform &view = *Ui::RectAbove(*grid.content->transform), &whole = *Ui::RectOf(*grid.transform);
    if (view.transform->Parent() != grid.transform)
        return {};
    const Vec2 corner = Ui::Solve(view).place + Ui::TopLeft(view) - Ui::TopLeft(whole);
    const Vec2 spare = Ui::Solve(whole).size - Ui::Solve(view).size;
    return isSideways ? Margin{corner.x, spare.x - corner.x} : Margin{-corner.y, spare.y + corner.y};
}

// Cells that went out of sight show what came in.
void ScrollGrid::ShowCells(bool refill)
{
    const float step = IsSideways() ? m_cellSize.x + spacing.x : m_cellSize.y + spacing.y;
    const Margin margin = MarginOf(*this, IsSideways());
    const float offset = (IsSideways() ? Offset().x : Offset().y) - margin.before;
    const float length = (IsSideways() ? m_viewSize.x : m_viewSize.y) + margin.before + margin.after;
    int32_t from = 0, to = 0;
    if (m_entryCount > 0 && step > 0 && length > 0) {
        from = std::clamp(static_cast<int32_t>(std::floor(offset / step + 1e-3f)) * m_cellsPerLine, 0, m_entryCount);
        to = std::clamp(static_cast<int32_t>(std::ceil((offset + length) / step - 1e-3f)) * m_cellsPerLine, from,
                        m_entryCount);
    }
    std::vector<Ref<GridCell>> shown(to - from), changed;
    for (const Ref<GridCell>& each : std::exchange(m_shown, {})) {
        if (!each)
            continue;
        const bool stays = each->index >= from && each->index < to && !shown[each->index - from];
        (stays ? shown[each->index - from] : m_spare.emplace_back()) = each;
    }
    for (int32_t entry = from; entry < to; ++entry) {
        Ref<GridCell>& each = shown[entry - from];
        const bool isNew = !each;
        if (isNew)
            each = TakeCell();
        if (isNew || refill)
            changed.push_back(each);
        each->index = entry;
        Place(*each);
        each->transform->SetSiblingIndex(entry - from); // look-ups find them in the order of the list
        each->object->SetActive(true);
    }
    m_shown = std::move(shown);
    for (const Ref<GridCell>& each : m_spare)
        if (each)
            each->object->SetActive(false);
    for (const Ref<GridCell>& each : changed)
        if (each)
            UpdateCell(*each);
}

void ScrollGrid::OnMoved()
{
    if (m_cellType)
        ShowCells(false);
}

void ScrollGrid::JumpTo(float entry)
{
    const float line = m_cellsPerLine == 1 ? entry : std::floor(entry / m_cellsPerLine);
    m_speed = {};
    SetOffset((m_cellSize + spacing) * line);
}

namespace internal {
RUNNING_LIST(ScrollGrid);

// After the size of a grid or of what is scrolled was changed.
void Ui::ShowCells()
{
    const Running<ScrollGrid> grids;
    for (size_t i = 0; i < grids.size(); ++i) {
        ScrollGrid& grid = *grids[i];
        if (grid.m_cellType && grid.content && !(RectAbove(*grid.content->transform)->LaidOutSize() == grid.m_viewSize))
            grid.Relayout();
    }
    const Running<ScrollArea> areas;
    for (size_t i = 0; i < areas.size(); ++i) {
        const Vec2 offset = areas[i]->Offset(), range = areas[i]->Range();
        if (offset.x > range.x + 0.5f || offset.y > range.y + 0.5f)
            areas[i]->SetOffset(offset); // back to its end
    }
}
} // namespace internal

// --- Nothing calls these yet ---

float ScrollGrid::Entry() const
{
    const Vec2 offset = Offset(), step = m_cellSize + spacing;
    const float lines = IsSideways() ? offset.x / std::max(1.0f, step.x) : offset.y / std::max(1.0f, step.y);
    return std::max(0.0f, lines * m_cellsPerLine);
}
} // namespace engine
