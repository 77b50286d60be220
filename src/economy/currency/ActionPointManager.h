#pragma once
#include "core/patterns/Singleton.h"
#include "data/model/goods/Goods.h"

#include <functional>
#include <optional>

// One way to refill action points: dia, or an item.
struct ApRecoverData {
    GoodsType Type() const { return Goods.GoodsType(); }

    const std::string& Name() const { return Goods.Name; }

    int32_t Index() const { return Goods.Index; }

    // What is spent, with the amount that the player has.
    GameData::Goods Goods;

    std::string Desc;
    bool ActiveUseButton = true;
    std::function<void(const ApRecoverData&)> OnClickUse;
};

// Offers the ways to refill action points at once, and sends the one that the player chooses.
class ActionPointManager : public Singleton<ActionPointManager> {
public:
    static constexpr std::string_view DiaDescFormat = "System.Corvane.AP_RecoveryText02";
    static constexpr std::string_view ItemDescFormat = "System.Corvane.AP_RecoveryText10";

    void OpenAPRecoverPopup();

    // Dia comes first, then the items in the order of the inventory.
    static std::vector<ApRecoverData> MakeApRecoverItem();

private:
    static std::optional<ApRecoverData> MakeApRecoverDataFromCurrency();
    static std::vector<ApRecoverData> MakeApRecoverDataFromItem();
    static void OnClickAPRecoverUse(const ApRecoverData& option);
    static void OnActionPoint(int32_t pointsBefore);
};
