#include "data/model/account/MyInfo.h"

#include "app/scenes/SceneManager.h"
#include "battle/combat/managers/CharacterManager.h"
#include "core/ids/account.h"
#include "core/ids/goods.h"
#include "core/ids/net.h"
#include "core/ids/scenes.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/fighters/TeamDeck.h"
#include "data/tables/account/AccountIconFrameTable.h"
#include "data/tables/account/AccountIconTable.h"
#include "economy/fighters/CharacterCardManager.h"
#include "economy/inventory/AccountIconManager.h"
#include "economy/inventory/ItemInventory.h"
#include "economy/purchase/VyrIAPManager.h"
#include "engine/base/Reset.h"
#include "lobby/home/CommunityManager.h"
#include "net/NetworkManager.h"
#include "net/web/calls/LogCalls.h"

static constexpr SceneType DuelDeckScenes[] = {SceneType::Multi_Duel, SceneType::Multi_SingleMatchLobby,
                                               SceneType::Multi_TeamMatchLobby};

static MyInfo* s_myInfo = nullptr;
static const bool s_resetsMyInfo = OnReset(MyInfo::Destroy);
static const bool s_resetsCommonLog = OnReset([] { MyInfo::VelquorS_CommonLog.clear(); }, /*forTestsOnly=*/true);

MyInfo::MyInfo()
    : m_characterCardManager(std::make_unique<::CharacterCardManager>()),
      m_communityManager(std::make_unique<::CommunityManager>()), m_itemInventory(std::make_unique<::ItemInventory>()),
      m_iapManger(std::make_unique<VYRIAP::VyrIAPManager>())
{
    for (auto type = static_cast<int32_t>(TeamDeckType::Duel); type < static_cast<int32_t>(TeamDeckType::Max); ++type)
        m_teamDeckList.push_back(std::make_shared<CharacterData::TeamDeck>(static_cast<TeamDeckType>(type)));
}

MyInfo::~MyInfo() = default;

MyInfo* MyInfo::Instance()
{
    if (!s_myInfo)
        s_myInfo = new MyInfo;
    return s_myInfo;
}

bool MyInfo::IsInstantiated()
{
    return s_myInfo != nullptr;
}

bool MyInfo::IsWhiteListUser()
{
    return s_myInfo && s_myInfo->m_accountUserType == AccountUserType::WhiteList;
}

void MyInfo::Destroy()
{
    delete std::exchange(s_myInfo, nullptr);
}

void MyInfo::SetAccountInfo(uint64_t usn, std::string accountId)
{
    Account()->Usn = usn;
    Account()->AccountID = std::move(accountId);
    NetworkManager::WEB<LogCalls>()->InternalResolveVelquorSLogQueue(usn);
}

void MyInfo::SetSelectedTeamDeckType(TeamDeckType type)
{
    if (type == m_selectedTeamDeckType)
        return;
    RefreshSelectedTeamDeck(type);
    m_selectedTeamDeckType = type;
}

void MyInfo::SetSelectedTeamDeck()
{
    if (std::ranges::any_of(DuelDeckScenes, SceneManager::IsCurrentScene))
        SetSelectedTeamDeckType(TeamDeckType::Duel);
}

// Nothing uses this overload yet.
void MyInfo::SetSelectedTeamDeck(SceneType scene)
{
    if (std::ranges::count(DuelDeckScenes, scene) > 0)
        SetSelectedTeamDeckType(TeamDeckType::Duel);
}

void MyInfo::RefreshSelectedTeamDeck(TeamDeckType type)
{
    FindTeamDeck(type)->RefreshTeamDeckData();
}

CharacterData::DeckPtr MyInfo::FindTeamDeck(TeamDeckType type)
{
    const auto found = std::ranges::find(m_teamDeckList, type, &CharacterData::TeamDeck::Type);
    if (found != m_teamDeckList.end())
        return *found;
    return m_teamDeckList.emplace_back(std::make_shared<CharacterData::TeamDeck>(type));
}

void MyInfo::AddOrUpdateTeamDeck(const DBData::TeamDeck& data)
{
    CharacterData::CardList cards = m_characterCardManager->GetCharacterCards(data.m_characterCardIndexs);
    FindTeamDeck(data.m_deckType)
        ->UpdateData(data.m_deckType, std::make_shared<CharacterData::CardList>(std::move(cards)));
}

void MyInfo::AddLoadTeamDeck(bool downloadOnly, TeamDeckType type)
{
    AddLoadCharacters(FindTeamDeck(type == TeamDeckType::None ? m_selectedTeamDeckType : type)->Iter(), downloadOnly);
}

void MyInfo::AddLoadCharacters(const CharacterData::CardList& cards, bool downloadOnly)
{
    for (const CharacterData::CardPtr& card : cards)
        if (card)
            CharacterManager::Instance()->LoadCharacter(card->CharacterTableData, downloadOnly, INT32_MAX);
}

void MyInfo::SetAccountIconInfo(int32_t iconIndex, int32_t iconItemNo, int32_t iconFrameIndex, int32_t iconFrameItemNo)
{
    m_accountIconInfo = {iconIndex, iconItemNo, iconFrameIndex, iconFrameItemNo};
    AccountIconManager::Instance()->SetApplyData(m_accountIconInfo);
}

void MyInfo::SetDefaultAccountIconInfo()
{
    const AccountIconProto* icon = TableData::AccountIconTable::GetDefaultIcon();
    const AccountIconFrameProto* frame = TableData::AccountIconFrameTable::GetDefaultIcon();
    SetAccountIconInfo(icon ? icon->index() : 0, 0, frame ? frame->index() : 0, 0);
}

// --- Nothing calls these yet ---

int32_t MyInfo::GetCurrency(GoodsType currencyType, int32_t itemIndex) const
{
    return currencyType == GoodsType::Item ? m_itemInventory->GetItemCount(itemIndex) : 0;
}

int32_t MyInfo::CheckCurrencyLimit(GoodsType currencyType, int32_t addAmount) const
{
    const int32_t held = std::max(GetCurrency(currencyType, 0), 0);
    return std::min(addAmount, GetCurrencyLimit(currencyType) - held);
}
