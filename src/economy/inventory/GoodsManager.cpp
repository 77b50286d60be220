#include "economy/inventory/GoodsManager.h"

#include "core/ids/goods.h"
#include "data/model/account/AccountIconData.h"
#include "data/model/account/AccountTitleData.h"
#include "data/model/account/MyInfo.h"
#include "data/model/cosmetics/LobbyCosmetics.h"
#include "economy/inventory/AccountIconManager.h"
#include "economy/inventory/ItemInventory.h"
#include "lobby/profile/AccountTitleManager.h"
#include "lobby/profile/LobbyFighterManager.h"

namespace {
template <class Entry>
int32_t CountCopies(const std::vector<std::shared_ptr<Entry>>& owned, int32_t index)
{
    return static_cast<int32_t>(std::ranges::count(owned, index, &Entry::Index));
}
} // namespace

int32_t GoodsManager::GetOwnGoodsCount(GoodsType goodsType, int32_t goodsIndex) const
{
    switch (goodsType) {
    case GoodsType::Item: return MyInfo::ItemInventory()->GetItemCount(goodsIndex);
    case GoodsType::ProfileIcon: return CountCopies(AccountIconManager::Instance()->OwnIconDataList, goodsIndex);
    case GoodsType::ProfileIconFrame: return CountCopies(AccountIconManager::Instance()->OwnFrameDataList, goodsIndex);
    case GoodsType::AccountTitle: return CountCopies(AccountTitleManager::Instance()->OwnTitleDataList, goodsIndex);
    case GoodsType::AccountTitleBG: return CountCopies(AccountTitleManager::Instance()->OwnFrameDataList, goodsIndex);
    case GoodsType::LobbyFighter: return CountCopies(LobbyFighterManager::LobbyFighterDataList, goodsIndex);
    case GoodsType::LobbyFighterBG: return CountCopies(LobbyFighterManager::LobbyFighterBGDataList, goodsIndex);
    case GoodsType::LobbyFighterVoice: return CountCopies(LobbyFighterManager::LobbyFighterVoiceDataList, goodsIndex);
    case GoodsType::LobbyBGM: return CountCopies(LobbyFighterManager::LobbyBGMDataList, goodsIndex);
    default: return 0;
    }
}

bool GoodsManager::IsFirstAcquire(GoodsType goodsType, int32_t goodsIndex) const
{
    switch (goodsType) {
    case GoodsType::Item: return MyInfo::ItemInventory()->IsFirstAcquire(goodsIndex);
    case GoodsType::ProfileIcon: return AccountIconManager::Instance()->IsFirstAcquireAccountIcon(goodsIndex);
    case GoodsType::ProfileIconFrame: return AccountIconManager::Instance()->IsFirstAcquireAccountIconFrame(goodsIndex);
    case GoodsType::AccountTitle: return AccountTitleManager::Instance()->IsFirstAcquireAccountTitle(goodsIndex);
    case GoodsType::AccountTitleBG: return AccountTitleManager::Instance()->IsFirstAcquireAccountTitleFrame(goodsIndex);
    case GoodsType::LobbyFighter: return LobbyFighterManager::IsFirstAcquireLobbyFighter(goodsIndex);
    case GoodsType::LobbyFighterBG: return LobbyFighterManager::IsFirstAcquireLobbyFighterBg(goodsIndex);
    case GoodsType::LobbyFighterVoice: return LobbyFighterManager::IsFirstAcquireLobbyFighterVoice(goodsIndex);
    case GoodsType::LobbyBGM: return LobbyFighterManager::IsFirstAcquireLobbyBGM(goodsIndex);
    default: return false;
    }
}
