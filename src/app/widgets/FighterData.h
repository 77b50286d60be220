#pragma once
#include <cstdint>
#include <functional>
#include <string>

// What a grid shows of one fighter. A default-constructed record is an empty cell.
struct FighterData {
    FighterData() = default;

    // An unknown fighter has no name and no pictures.
    explicit FighterData(int32_t index);

    static const FighterData Empty;

    void SetMasteryData(bool isOpen, int32_t totalLevel);
    void SetFatigueData(int32_t value, int32_t extraValue, float normalize, float extraNormalize);

    int32_t TotalFatigue() const { return FatigueValue + ExtraFatigueValue; }

    int32_t Index = 0;
    std::string Name;
    std::string Thumbnail;
    std::string ThumbnailBig;
    bool IsEmpty = true;
    bool IsSelect = false;

    // The fighter is too tired for the match.
    bool IsDim = false;

    bool IsShowReddot = false;
    bool IsOpenMastery = false;
    int32_t MasteryTotalLevel = 0;
    int32_t FatigueValue = 0;
    int32_t ExtraFatigueValue = 0;
    float FatigueNormalize = 0;      // 0 to 1
    float ExtraFatigueNormalize = 0; // 0 to 1
    int32_t ModelPresetIndex = 0;

    // What a picker does with the fighter's index. Nothing sets or runs this yet.
    std::function<void(int32_t)> onActionSelect;
};
