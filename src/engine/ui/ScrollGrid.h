#pragma once
#include "engine/scene/SceneObject.h"
#include "engine/ui/GridCell.h"
#include "engine/ui/ScrollArea.h"

#include <functional>
#include <memory>

namespace engine {
// Shows a list of any length with only the cells that are in sight, reusing them as the list scrolls.
// The list runs sideways when `horizontal` is set and `vertical` is not, and otherwise downwards.
struct ScrollGrid : ScrollArea {
    // A width or height of 0 stands for that of `cell`.
    Vec2 cellSize;
    Vec2 spacing; // between two cells, across and down, in canvas units

    // The number of cells in a line.
    int32_t cellsAcross = 4;

    // Raised with the entry's index when a cell is tapped. A method that METHODS binds to the grid gets the same.
    Event<int32_t> chosen;

    // The model that the cells are copied from. When null, the plain template of the cell's class is used.
    Ref<GridCell> cell;

    // Keeps the items and fills the visible cells before it returns. The scroll offset stays, unless the new list
    // ends before it. `Cell` is a GridCell with UpdateContent(const Item&); what that throws is logged.
    template <class Cell, class Item>
    void SetContents(std::vector<Item> items)
    {
        const int32_t count = static_cast<int32_t>(items.size());
        Fill(ClassOf<Cell>(), count, [items = std::move(items)](GridCell& each) {
            if (auto* shown = dynamic_cast<Cell*>(&each))
                shown->UpdateContent(items[each.index]);
        });
    }

    // Call this after changing `cellSize`, `spacing` or `cellsAcross`. A change of the grid's own size is noticed
    // in the frame's layout phase.
    void Relayout();

    // The scroll offset counted in entries, with a fraction when a line is partly scrolled out. Nothing calls this yet.
    float Entry() const;

    // Scrolls the entry's line to the start of the view, as far as the list's end allows.
    void JumpTo(float entry);

    FIELDS_OF(ScrollGrid, ScrollArea, cellSize, spacing, cellsAcross, cell)

private:
    friend struct internal::Ui;

    // Fills a cell whose `index` is already set.
    using Update = std::function<void(GridCell& cell)>;

    void Fill(const ClassInfo& type, int32_t count, Update update);
    bool IsSideways() const;
    void OnMoved() override;
    void MakeContent();
    void AdoptCells();
    void DropCells();

    // The cell that new cells are copied from.
    GridCell* Source();
    void Arrange();
    void MeasureCells();
    void ShowCells(bool refill);
    GridCell* TakeCell();
    void Place(GridCell& each);
    void UpdateCell(GridCell& each);

    // Null until the first SetContents.
    const ClassInfo* m_cellType = nullptr;
    std::shared_ptr<const Update> m_update;
    int32_t m_entryCount = 0;

    // Equal to `cellsAcross`, but at least 1.
    int32_t m_cellsPerLine = 1;

    // Equal to `cellSize`, with its zeros filled in.
    Vec2 m_cellSize;

    // The size of `cell` before the grid resized it.
    Vec2 m_modelSize;

    // The size of the viewport when the cells were last placed.
    Vec2 m_viewSize;
    std::vector<Ref<GridCell>> m_shown;
    std::vector<Ref<GridCell>> m_spare;
};
} // namespace engine
