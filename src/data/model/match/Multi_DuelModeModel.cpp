#include "data/model/match/Multi_DuelModeModel.h"

#include "app/messages/MessageDispatcher.h"
#include "core/ids/account.h"
#include "core/ids/fighters.h"
#include "core/ids/goods.h"
#include "core/ids/messages.h"
#include "core/ids/netcode.h"
#include "core/ids/platform.h"
#include "core/ids/tables.h"
#include "core/text/StringExts.h"
#include "data/model/account/MyInfo.h"
#include "data/model/account/OtherUser.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/fighters/TeamDeck.h"
#include "data/model/mastery/FighterMasteryData.h"
#include "data/model/mastery/JewelIngameData.h"
#include "data/tables/battle/TierTable.h"
#include "data/tables/system/ConfigTable.h"
#include "net/realtime/responses.pb.h"
#include "platform/MarketingSDK.h"

static std::optional<MarketingSDK_Event> TierReachedEvent(AccountTierGrade grade)
{
    switch (grade) {
    case AccountTierGrade::Bronze: return MarketingSDK_Event::season_tear_bronze;
    case AccountTierGrade::Silver: return MarketingSDK_Event::season_tear_silver;
    case AccountTierGrade::Gold: return MarketingSDK_Event::season_tear_gold;
    case AccountTierGrade::Platinum: return MarketingSDK_Event::season_tear_platinum;
    case AccountTierGrade::Diamond: return MarketingSDK_Event::season_tear_diamond;
    default: return std::nullopt;
    }
}

Multi_DuelModeModel::Multi_DuelModeModel(::ModeType modeType)
{
    Init(modeType);
}

Multi_DuelModeModel::~Multi_DuelModeModel() = default;

void Multi_DuelModeModel::Init(::ModeType modeType)
{
    ModeType = modeType;
    RoundCount = 0;
    m_phase = DuelPhase::Loading;
    IsInRoom = false;
    Ending = {};
    Result = eGameResult::Draw;
    m_roundResultList.clear();
    m_myCharacterSequence = {};
    m_rewardList.clear();
    m_battleEndResponse = nullptr;
    IsTierUpgrade = false;
    IsExtraRound = false;
    UserDisconnectList.clear();
}

bool Multi_DuelModeModel::m_isMyPosLeft() const
{
    return MyTeamType == TAV::C2S::Protocol::TEAM_LEFT;
}

void Multi_DuelModeModel::SetMatchUseData(const MatchUserData& myData, const MatchUserData& otherData)
{
    // Both are cloned before either is stored, because the arguments may be the stored records themselves.
    const MatchUserPtr mine = myData.Clone();
    const MatchUserPtr other = otherData.Clone();
    LeftMatchData = m_isMyPosLeft() ? mine : other;
    RightMatchData = m_isMyPosLeft() ? other : mine;
}

void Multi_DuelModeModel::SetMatchUseData(MatchUserList leftTeamMatchInfoList, MatchUserList rightTeamMatchInfoList)
{
    LeftMatchDataList = std::move(leftTeamMatchInfoList);
    RightMatchDataList = std::move(rightTeamMatchInfoList);
    std::ranges::stable_sort(LeftMatchDataList, {}, &MatchUserData::TeamSlotType);
    std::ranges::stable_sort(RightMatchDataList, {}, &MatchUserData::TeamSlotType);
}

const MatchUserPtr& Multi_DuelModeModel::GetMatchData(bool isMine) const
{
    return isMine == m_isMyPosLeft() ? LeftMatchData : RightMatchData;
}

const MatchUserList& Multi_DuelModeModel::GetMatchDataList(bool isMine) const
{
    return isMine == m_isMyPosLeft() ? LeftMatchDataList : RightMatchDataList;
}

MatchUserPtr Multi_DuelModeModel::GetMatchUserData(std::string_view accountID) const
{
    if (LeftMatchData && LeftMatchData->AccountID == accountID)
        return LeftMatchData;
    if (RightMatchData && RightMatchData->AccountID == accountID)
        return RightMatchData;
    if (MatchUserPtr member = FindMatchUser(LeftMatchDataList, accountID))
        return member;
    return FindMatchUser(RightMatchDataList, accountID);
}

void Multi_DuelModeModel::SetOtherData(std::string accountID, std::string nickname)
{
    OtherAccountID = std::move(accountID);
    OtherNickname = std::move(nickname);
}

void Multi_DuelModeModel::SetOtherMatchInfo(const GameData::OtherUser& opponent)
{
    OtherMatchInfo = {opponent.AccountID, opponent.Nickname, opponent.m_accountLv, opponent.m_battlePower};
    if (const CharacterData::DeckPtr deck = opponent.GetTeamDeck(MyInfo::Instance()->SelectedTeamDeckType()))
        OtherMatchInfo.CharacterIndexes = deck->GetCharacterIndexsToArray();
}

bool Multi_DuelModeModel::IsCharacterSelectComplete() const
{
    return std::ranges::count_if(m_myCharacterSequence, [](int32_t order) { return order != 0; }) >= m_maxSquence;
}

void Multi_DuelModeModel::FillSequenceList()
{
    if (IsCharacterSelectComplete())
        return;
    for (int32_t slot = 0; slot < m_maxSquence; ++slot)
        if (m_myCharacterSequence[slot] == 0)
            m_myCharacterSequence[slot] = std::ranges::max(m_myCharacterSequence) + 1;
}

void Multi_DuelModeModel::ApplyAccountData()
{
    ApplyAccountTitleData();
    ApplyAccountProfileData();
    ApplyClientOptionData();
}

void Multi_DuelModeModel::ApplyAccountTitleData()
{
    for (const auto& title : MatchTitleList)
        if (const MatchUserPtr user = GetMatchUserData(title.account_id()))
            user->SetAccountTitleData(title.title_index(), title.title_bg_index(), title.title_color_index());
}

void Multi_DuelModeModel::ApplyAccountProfileData()
{
    for (const auto& profile : AccountProfileList) {
        const MatchUserPtr user = GetMatchUserData(profile.account_id());
        if (!user)
            continue;
        user->SetAccountIconData(profile.icon_index(), profile.icon_frame_index());
        user->SetPrevTierIndex(profile.prev_tier_index());
    }
}

void Multi_DuelModeModel::ApplyClientOptionData()
{
    for (const auto& option : ClientOptionList)
        if (const MatchUserPtr user = GetMatchUserData(option.account_id()))
            user->SetAutoGuardOption(option.is_auto_guard());
}

void Multi_DuelModeModel::ReplaceAccountTitleOnReplay(std::string_view accountID, int32_t title, int32_t bg,
                                                      int32_t color)
{
    MatchUserList users = {LeftMatchData, RightMatchData};
    if (!LeftMatchDataList.empty() && !RightMatchDataList.empty()) {
        users = LeftMatchDataList;
        users.insert(users.end(), RightMatchDataList.begin(), RightMatchDataList.end());
    }
    const auto found = std::ranges::find_if(users, [&](const MatchUserPtr& user) {
        return user && StringExts::EqualsIgnoreCase(user->AccountID, accountID);
    });
    if (found != users.end())
        (*found)->SetAccountTitleData(title, bg, color);
}

const TAV::C2S::Protocol::MatchSkillChar* Multi_DuelModeModel::GetMatchSkillData(const Card& card) const
{
    for (const auto& owner : MatchSkillList) {
        if (owner.account_id() != card.OwnerAccountID)
            continue;
        for (const auto& skills : owner.skill_char_list())
            if (skills.char_index() == card.CharacterCardIndex())
                return &skills;
    }
    return nullptr;
}

const TAV::C2S::Protocol::MatchJewelryData* Multi_DuelModeModel::GetMatchJewelryList(const Card& card) const
{
    for (const auto& jewels : MatchJewelryList)
        if (jewels.account_id() == card.OwnerAccountID)
            return &jewels;
    return nullptr;
}

std::optional<AccountTierGrade> Multi_DuelModeModel::ApplyMasteryLevels(Card& card) const
{
    const auto* skills = GetMatchSkillData(card);
    if (!skills || !card.MasteryData)
        return std::nullopt;

    FighterMasteryData& mastery = *card.MasteryData;
    AccountTierGrade applyGrade = AccountTierGrade::None;
    for (const auto& tier : skills->skill_tier_list()) {
        const auto grade = static_cast<AccountTierGrade>(tier.skill_tier());
        for (const auto& stat : tier.skill_level_list())
            mastery.UpdateData(grade, static_cast<FighterMasteryStatSlotType>(stat.skill_index()), stat.skill_level());
        mastery.UpdateData(skills->passive_index());
        mastery.UpdateOpenFlag(true);
        applyGrade = std::max(applyGrade, grade);
    }
    return applyGrade;
}

std::shared_ptr<JewelIngameData> Multi_DuelModeModel::MakeJewelData(const Card& card) const
{
    const auto* levels = GetMatchJewelryList(card);
    if (!levels)
        return nullptr;
    auto jewels = std::make_shared<JewelIngameData>();
    jewels->AddData({FighterMasteryStatSlotType::Attack, AccountJewelStatType::Attack, levels->stat1()});
    jewels->AddData({FighterMasteryStatSlotType::Defense, AccountJewelStatType::Defence, levels->stat2()});
    jewels->AddData({FighterMasteryStatSlotType::Hp, AccountJewelStatType::HP, levels->stat3()});
    return jewels;
}

void Multi_DuelModeModel::SetRoundResultData(RoundResult result)
{
    const auto earlier = std::ranges::find(m_roundResultList, result.Round, &RoundResult::Round);
    if (earlier != m_roundResultList.end())
        *earlier = std::move(result);
    else
        m_roundResultList.push_back(std::move(result));
}

void Multi_DuelModeModel::SetBattleEndData(const BattleEndMessage& message)
{
    m_battleEndResponse = std::make_unique<BattleEndMessage>(message);
    const int32_t winner = message.win_team_type();
    if (winner == TAV::C2S::Protocol::TEAM_NONE)
        Ending.Decide(eGameResult::Draw);
    else if (winner == TAV::C2S::Protocol::TEAM_LEFT || winner == TAV::C2S::Protocol::TEAM_RIGHT)
        Ending.Decide((winner == TAV::C2S::Protocol::TEAM_LEFT) == m_isMyPosLeft() ? eGameResult::Win
                                                                                   : eGameResult::Lose);
}

void Multi_DuelModeModel::CheckTierUpgrade(int32_t oldIndex, int32_t newIndex)
{
    IsTierUpgrade = oldIndex < newIndex;
    if (!IsTierUpgrade)
        return;
    TierIndex = newIndex;

    const TierProto* oldTier = TableData::TierTable::Find(oldIndex);
    const TierProto* newTier = TableData::TierTable::Find(newIndex);
    if (!oldTier || !newTier || oldTier->gradeTier == newTier->gradeTier)
        return;
    if (const auto event = TierReachedEvent(newTier->GradeTier()))
        MarketingSDK::SendAppEvent(*event);
}

void Multi_DuelModeModel::UserDisconnect(std::string accountID)
{
    if (std::ranges::count(UserDisconnectList, accountID) == 0)
        UserDisconnectList.push_back(std::move(accountID));
}

void Multi_DuelModeModel::UpdateDisconnectUserState() const
{
    MessageDispatcher::DispatchMessageToCenter(0, TelegramMessage_UI::UIUpdate_UserDisconnnect, std::string());
    for (const std::string& accountID : UserDisconnectList)
        MessageDispatcher::DispatchMessageToCenter(0, TelegramMessage_UI::UIUpdate_UserDisconnnect, accountID);
}

float Multi_DuelModeModel::GetRequireForceLoadingTime() const
{
    const bool isOnline =
        netCodeType == SyncSimulation_NetCodeType::Player || netCodeType == SyncSimulation_NetCodeType::TeamPlayer;
    return isOnline ? TableData::ConfigTable::GetFloat(TableData_ConfigType::InGameForceLoadingTime) : 0;
}
