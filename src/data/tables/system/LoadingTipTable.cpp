#include "data/tables/system/LoadingTipTable.h"

#include "data/model/account/MyInfo.h"
#include "data/tables/fighters/CharacterTable.h"
#include "data/tables/system/FighterLoadingTipTable.h"

namespace TableData {
// --- Nothing calls these yet ---

// A tip about a fighter needs its picture, and must not give away a fighter who is not out yet.
static bool CanShowFighterTip(const LoadingTipProto& tip)
{
    if (tip.loadingtipImg.empty() || tip.fighterLoadingTipIndex < 1)
        return false;
    const FighterLoadingTipProto* subject = FighterLoadingTipTable::Find(tip.fighterLoadingTipIndex);
    const CharacterProto* fighter = subject ? CharacterTable::Find(subject->characterIndex) : nullptr;
    return fighter && fighter->IsOpenCharacter();
}

std::vector<const LoadingTipProto*> LoadingTipTable::FindByLoadingTipTypeList(LoadingTipType type)
{
    const int32_t level = MyInfo::Account()->AccountLevel();
    std::vector<const Row*> tips = FindAll([&](const Row& tip) {
        if (tip.loadingtipType != type || level < tip.loadingtipStartLevel || level > tip.loadingtipEndLevel)
            return false;
        return !tip.IsUseFighterLoadingTipCheck() || CanShowFighterTip(tip);
    });
    if (tips.empty() && !Iter().empty())
        tips.push_back(&Iter().front());
    return tips;
}
} // namespace TableData
