#pragma once
#include "engine/base/Event.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/RectTransform.h"

#include <functional>
#include <memory>

namespace engine {
// Scrolls its content. Positions run from 0 (start) to 1 (end).
struct ScrollArea : Component, DragHandler {
    Ref<RectTransform> content;
    bool horizontal = false, vertical = true;
    Vec2 Position() const;
    void SetPosition(Vec2 position);
    Event<Vec2> scrolled;

    void OnDrag(const PointerEvent& event) override;
    void OnDisabled() override;

    FIELDS_OF(ScrollArea, Component, content, horizontal, vertical, isPage)

protected:
    void OnAttached() override;
    // How far the content is scrolled, and how far it can be: in units, right and down.
    Vec2 Offset() const;
    Vec2 Range() const;
    void SetOffset(Vec2 offset);

    Vec2 m_speed; // units a second: goes on after a drag

private:
    friend struct internal::Ui;

    virtual void OnMoved() {}

    void Roll(float dt);
    bool isPage = false;   // no higher than its content, and its bar stands beside it
    bool m_isHeld = false; // by a finger
    Vec2 m_moved;          // by the finger in this frame
};

struct GridCell : Component {
    int32_t index = -1;

    FIELDS_OF(GridCell, Component, index)

private:
    void OnAttached() override;
};

// Shows a list of any length with the few cells that fit; cells are filled again as they come round.
struct ScrollGrid : ScrollArea {
    Vec2 cellSize, spacing; // cellSize 0: the template's; of a plain cell a share of the width, and the height its
                            // first entry needs
    int32_t cellsAcross = 4;
    Event<int32_t> chosen; // a tap on a cell: its entry; `METHODS` binds to this
    Ref<GridCell> cell;    // copied for the others; without one a plain Cell is made

    // At once; stays scrolled. Cell is a GridCell with UpdateContent(const Item&).
    template <class Cell, class Item>
    void SetContents(std::vector<Item> items)
    {
        const int32_t count = static_cast<int32_t>(items.size());
        Fill(ClassOf<Cell>(), count, [items = std::move(items)](GridCell& each) {
            if (auto* shown = dynamic_cast<Cell*>(&each))
                shown->UpdateContent(items[each.index]);
        });
    }

    void Relayout(); // after a change of size or cellSize
    float Entry() const;
    void JumpTo(float entry); // in entries; kept within the list

    FIELDS_OF(ScrollGrid, ScrollArea, cellSize, spacing, cellsAcross, cell)

private:
    friend struct internal::Ui;
    using Update = std::function<void(GridCell& cell)>; // its index is set
    void Fill(const ClassInfo& type, int32_t count, Update update);
    bool IsSideways() const;
    void OnMoved() override;
    void MakeContent();
    void AdoptCells();
    void DropCells();
    GridCell* Source(); // what cells are copied from
    void Arrange();
    void MeasureCells();
    void ShowCells(bool refill);
    GridCell* TakeCell();
    void Place(GridCell& each);
    void UpdateCell(GridCell& each);

    const ClassInfo* m_type = nullptr; // of the cells
    std::shared_ptr<const Update> m_update;
    int32_t m_count = 0, m_across = 1; // entries; cells in a line: `cellsAcross`, or less where they are too narrow
    Vec2 m_cell, m_own;                // the size that cells have, and that of the template
    Vec2 m_area;                       // of the grid, when cells were placed
    std::vector<Ref<GridCell>> m_shown, m_spare;
};
} // namespace engine
