#pragma once
#include "core/ids.h"
#include "core/patterns/Singleton.h"

// Answers questions about any kind of goods by asking the manager that keeps that kind. It knows items and the
// decorations of profile and lobby. For all other kinds, currencies included, it answers 0 and false.
class GoodsManager : public Singleton<GoodsManager> {
public:
    int32_t GetOwnGoodsCount(GoodsType goodsType, int32_t goodsIndex) const;

    // Is true until a server has reported the goods as owned.
    bool IsFirstAcquire(GoodsType goodsType, int32_t goodsIndex) const;
};
