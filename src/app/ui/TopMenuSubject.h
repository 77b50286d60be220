#pragma once
#include <cstdint>

// What the top menu asks of a view whose currencies depend on what it shows. The shop's view answers the first
// question; the views of a fighter's details, mastery and mastery board answer the second. Such a view derives from
// this, and calls UIManager::SetTopMenuCurrencyInfo when its answer changes.
struct TopMenuSubject {
    // The tabs of the shop that have currencies of their own.
    static constexpr int32_t DiaTab = 1;
    static constexpr int32_t BlackDiaTab = 2;
    static constexpr int32_t RedDiaTab = 8;

    virtual ~TopMenuSubject() = default;

    // The shop's open tab.
    virtual int32_t TopMenuShopTab() const { return 0; }

    // The fighter whose mastery points the top menu shows.
    virtual int32_t TopMenuFighterIndex() const { return 0; }
};
