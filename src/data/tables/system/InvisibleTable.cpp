#include "data/tables/system/InvisibleTable.h"

#include "app/services/GameDefine.h"
#include "core/ids/account.h"
#include "data/model/account/MyInfo.h"
#include "sdk/session/Session.h"

namespace TableData {
static const InvisibleProto* FindCountryRow(InvisibleDeviceType deviceType, std::string_view countryCode)
{
    return InvisibleTable::Find([&](const InvisibleProto& row) {
        return row.deviceType == deviceType && StringExts::EqualsIgnoreCase(row.countryCode, countryCode);
    });
}

const InvisibleProto* InvisibleTable::GetDefault(InvisibleDeviceType deviceType)
{
    return FindCountryRow(deviceType, "DEFAULT");
}

const InvisibleProto* InvisibleTable::FindByCurrentCountry()
{
    const VelquorS::Session* session = VelquorS::Session::Instance();
    if (!session)
        return nullptr;
    const Row* own = FindCountryRow(InvisibleDeviceType::Android, session->GetJoinedCountryCode());
    return own ? own : GetDefault(InvisibleDeviceType::Android);
}

// Where no row applies, an empty one stands in, which hides nothing.
static const InvisibleProto& HiddenFromPlayer()
{
    static const InvisibleProto nothing;
    if (GameDefine::useWhiteList && MyInfo::IsWhiteListUser())
        return nothing;
    const InvisibleProto* row = InvisibleTable::FindByCurrentCountry();
    return row ? *row : nothing;
}

bool InvisibleTable::IsInvisibleLobbyMenu(int32_t lobbyMenuIndex)
{
    return std::ranges::count(HiddenFromPlayer().LobbyMenuIndexList(), lobbyMenuIndex);
}

bool InvisibleTable::IsInvisibleQuickMenu(int32_t quickMenuIndex)
{
    return std::ranges::count(HiddenFromPlayer().QuickMenuIndexList(), quickMenuIndex);
}

bool InvisibleTable::IsInvisibleCurrecy(int32_t topMenuCurrencyIndex)
{
    return std::ranges::count(HiddenFromPlayer().TopMenuCurrencyIndexList(), topMenuCurrencyIndex);
}

bool InvisibleTable::IsInvisibleInventoryTab(int32_t inventoryTabIndex)
{
    return std::ranges::count(HiddenFromPlayer().InventoryTabIndexList(), inventoryTabIndex);
}

bool InvisibleTable::IsInvisibleShop(int32_t shopIndex)
{
    return std::ranges::count(HiddenFromPlayer().ShopIndexList(), shopIndex);
}

bool InvisibleTable::IsInvisibleNFT()
{
    return HiddenFromPlayer().HideNFT();
}

bool InvisibleTable::IsBlockShortCut(ShortCutType type)
{
    return HiddenFromPlayer().IsBlockShortcut(type);
}
} // namespace TableData
