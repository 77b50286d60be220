#pragma once
#include "core/ids.h"

namespace TAV::Table::Protocol {
// A tip on the loading screen, and whom it is for. Nothing reads these rows yet.
struct LoadingTipProto {
    int32_t loadingtipIndex = 0;
    std::string loadingtipIndexString;
    std::string loadingtipNameTag;
    LoadingTipType loadingtipType{};
    int32_t loadingtipStartLevel = 0; // of the account, the end included
    int32_t loadingtipEndLevel = 0;
    std::string loadingtipImg;
    int32_t loadingtipImgPlace = 0;
    int32_t loadingtipTextGroup = 0;
    int32_t fighterLoadingTipYn = 0; // 1 = about a fighter
    int32_t fighterLoadingTipIndex = 0;

    int32_t index() const { return loadingtipIndex; }

    bool IsUseFighterLoadingTipCheck() const { return fighterLoadingTipYn == 1; }

    FIELDS(LoadingTipProto, (2, loadingtipIndex), (3, loadingtipIndexString), (4, loadingtipNameTag),
           (5, loadingtipType), (6, loadingtipStartLevel), (7, loadingtipEndLevel), (8, loadingtipImg),
           (9, loadingtipImgPlace), (10, loadingtipTextGroup), (11, fighterLoadingTipYn), (12, fighterLoadingTipIndex))
};
} // namespace TAV::Table::Protocol
