#pragma once
#include "data/tables/Fwd.h"
#include "economy/gacha/GachaChoice.h"

#include <memory>
#include <string>

class GachaData;

// A fighter that can be put into a line-up. A default-constructed one stands for an unfilled place.
struct GachaLineUpData {
    GachaLineUpData() = default;
    explicit GachaLineUpData(const GachaNormalGoodsGroupProto& goods);

    // The row of GachaNormalGoodsGroupTable.
    int32_t Index = 0;

    std::string Name;
    std::string Thumbnail;
    bool IsEmpty = true;
    bool IsSelect = false;
    bool IsDim = false;
};

// Edits the choice of one line-up gacha.
class GachaLineUpModel {
public:
    GachaLineUpModel(std::shared_ptr<GachaData> gacha, std::shared_ptr<GachaChoice> choice);

    // Adds the fighter to the line-up, or takes it out. Returns false, and changes nothing, when there is no place left
    // for it or the gacha has no such goods.
    bool SelectLineUp(int32_t index);

    bool IsMaxSelect() const;

    const std::shared_ptr<GachaData>& GetGachaData() const { return m_gachaData; }

    const std::vector<GachaLineUpData>& GetLineUpList() const { return m_lineUpList; }

    // The chosen rows, in the order of the strip.
    std::vector<GachaLineUpData> GetSelectLineUpList() const;

    const std::vector<int32_t>& GetSelectLineUpIndexes() const { return m_choice->indexes; }

    // Tells whether the choice has changed since the server last stored it.
    bool IsUpdateLineUp() const { return m_choice->isUnsaved; }

    // Notes that the server has stored `indexes`. A choice that has changed again meanwhile stays unsaved.
    void OnStored(const std::vector<int32_t>& indexes) { m_choice->isUnsaved = indexes != m_choice->indexes; }

private:
    void CheckMaxSelect();

    std::shared_ptr<GachaData> m_gachaData;
    std::shared_ptr<GachaChoice> m_choice;
    std::vector<GachaLineUpData> m_lineUpList;

    // Places in `m_lineUpList`.
    std::vector<size_t> m_selectLineUpList;
};
