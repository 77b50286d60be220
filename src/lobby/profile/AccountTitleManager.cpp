#include "lobby/profile/AccountTitleManager.h"

#include "app/ui/UIManager.h"
#include "core/ids/net.h"
#include "data/messages/AccountMessages.h"
#include "data/model/account/AccountTitleData.h"
#include "data/tables/account/AccountTitleBGTable.h"
#include "data/tables/account/AccountTitleTable.h"
#include "data/tables/system/ConfigTable.h"
#include "lobby/profile/UIPopup_AccountTitle.h"
#include "net/NetworkManager.h"
#include "net/web/calls/AccountCalls.h"

REGISTER(AccountTitleManager);

// `Data` is a title or a title frame in the following helpers.
template <class Data>
static bool IsTitleEntry(const std::shared_ptr<Data>& entry, int32_t index, int32_t no)
{
    return entry && entry->Index() == index && entry->No == no;
}

template <class Data>
static std::shared_ptr<Data> FindTitleEntry(const std::vector<std::shared_ptr<Data>>& owned, int32_t index, int32_t no)
{
    const auto found = std::ranges::find_if(owned, [&](const auto& entry) { return IsTitleEntry(entry, index, no); });
    return found == owned.end() ? nullptr : *found;
}

template <class Data>
static void MergeTitleEntry(std::vector<std::shared_ptr<Data>>& owned, std::unordered_set<int32_t>& history, Data entry)
{
    if (entry.IsEmpty())
        return;
    const auto same = std::ranges::find(owned, entry.No, &Data::No);
    if (same != owned.end()) {
        *same = std::make_shared<Data>(entry);
        return;
    }
    owned.push_back(std::make_shared<Data>(entry));
    history.insert(entry.Index());
}

void AccountTitleManager::MakeTextColor()
{
    using enum TableData::ConfigType;
    TextColorList.clear();
    for (const auto key : {AccountTitleTextColor001, AccountTitleTextColor002, AccountTitleTextColor003,
                           AccountTitleTextColor004, AccountTitleTextColor005})
        if (const std::optional<Color> color = ParseColor(TableData::ConfigTable::GetValue(key)))
            TextColorList.push_back(*color);
}

Color AccountTitleManager::GetColor(int32_t index) const
{
    return index >= 0 && index < std::ssize(TextColorList) ? TextColorList[index] : Color{1, 1, 1, 1};
}

int32_t AccountTitleManager::ApplyTitleDataIndex() const
{
    return ApplyTitleData ? ApplyTitleData->Index() : 0;
}

int32_t AccountTitleManager::ApplyFrameDataIndex() const
{
    return ApplyFrameData ? ApplyFrameData->Index() : 0;
}

void AccountTitleManager::UpdateAccountTitleList(std::span<const AccountTitleIndexInfo> titles, DataRefreshType refresh)
{
    if (refresh == DataRefreshType::Update)
        OwnTitleDataList.clear();
    for (const AccountTitleIndexInfo& title : titles)
        MergeTitleEntry(OwnTitleDataList, m_titleAcquireHistory,
                        {TableData::AccountTitleTable::Find(title.AccountTitleIndex), title.ItemNo});
}

void AccountTitleManager::UpdateAccountTitleBGList(std::span<const AccountTitleBGIndexInfo> backgrounds,
                                                   DataRefreshType refresh)
{
    if (refresh == DataRefreshType::Update)
        OwnFrameDataList.clear();
    for (const AccountTitleBGIndexInfo& background : backgrounds)
        MergeTitleEntry(OwnFrameDataList, m_frameAcquireHistory,
                        {TableData::AccountTitleBGTable::Find(background.AccountTitleBGIndex), background.ItemNo});
}

void AccountTitleManager::SetApplyData(const AccountTitleInfo& title)
{
    SetApplyTitle(title.AccountTitleIndex, title.AccountTitleItemNo);
    SetApplyFrame(title.AccountTitleBGIndex, title.AccountTitleBGItemNo);
    SetApplyColor(title.AccountTitleColorIndex);
}

void AccountTitleManager::SetApplyTitle(int32_t index, int32_t no)
{
    ApplyTitleData = FindData(index, no);
    const auto* row = TableData::AccountTitleTable::Find(index);
    if (ApplyTitleData || !row)
        return;
    ApplyTitleData = std::make_shared<AccountTitleData>(AccountTitleData{row, no});
    SetSelectTitle(*ApplyTitleData);
    m_titleAcquireHistory.insert(index);
}

void AccountTitleManager::SetApplyFrame(int32_t index, int32_t no)
{
    ApplyFrameData = FindFrameData(index, no);
    const auto* row = TableData::AccountTitleBGTable::Find(index);
    if (ApplyFrameData || !row)
        return;
    ApplyFrameData = std::make_shared<AccountTitleFrameData>(AccountTitleFrameData{row, no});
    SetSelectFrame(*ApplyFrameData);
    m_frameAcquireHistory.insert(index);
}

void AccountTitleManager::SetApplyColor(int32_t index)
{
    ApplyColor = GetColor(index);
    ApplyColorIndex = index;
}

std::shared_ptr<AccountTitleData> AccountTitleManager::FindData(int32_t index, int32_t no) const
{
    return FindTitleEntry(OwnTitleDataList, index, no);
}

std::shared_ptr<AccountTitleFrameData> AccountTitleManager::FindFrameData(int32_t index, int32_t no) const
{
    return FindTitleEntry(OwnFrameDataList, index, no);
}

void AccountTitleManager::Open(Then<> confirm)
{
    m_confirm = std::move(confirm);
    SelectTitleData = ApplyTitleData;
    SelectFrameData = ApplyFrameData;
    SelectColorDataIndex = ApplyColorIndex;
    const Then<> open = ThenIfHere{this, [this] { OpenChooser(); }};
    const auto received = [this, open](const AccountTitleInfoResponse& reply) {
        if (!reply.IsBare()) {
            UpdateAccountTitleList(reply.AccountTitleList, DataRefreshType::Update);
            UpdateAccountTitleBGList(reply.AccountTitleBGList, DataRefreshType::Update);
        }
        open();
    };
    NetworkManager::WEB<AccountCalls>()->SendAccountTitleInfo({this, received});
}

void AccountTitleManager::OpenChooser()
{
    OpenPopup(ClassOf<UIPopup_AccountTitle>(), [manager = Ref(this)](UIBase* element) {
        if (!manager)
            return;
        manager->m_popup = dynamic_cast<UIPopup_AccountTitle*>(element);
        manager->SetSelectData();
    });
}

void AccountTitleManager::Close()
{
    if (const Ref<UIPopup_AccountTitle> popup = std::exchange(m_popup, nullptr))
        popup->Close();
}

void AccountTitleManager::Apply()
{
    if (!SelectTitleData || !SelectFrameData)
        return;
    const AccountTitleInfo choice{.AccountTitleIndex = SelectTitleData->Index(),
                                  .AccountTitleItemNo = SelectTitleData->No,
                                  .AccountTitleBGIndex = SelectFrameData->Index(),
                                  .AccountTitleBGItemNo = SelectFrameData->No,
                                  .AccountTitleColorIndex = SelectColorDataIndex};
    const Then<> leave = ThenIfHere{this, [this] {
                                        Close();
                                        m_confirm();
                                    }};
    const auto accepted = [this, leave](const AccountTitleUpdateResponse& reply) {
        if (reply.AccountTitleInfo)
            SetApplyData(*reply.AccountTitleInfo);
        leave();
    };
    NetworkManager::WEB<AccountCalls>()->SendAccountTitleUpdate(choice, {this, accepted});
}

void AccountTitleManager::SetSelectTitle(const AccountTitleData& title)
{
    if (title.IsEmpty() || IsSelectData(title))
        return;
    SelectTitleData = FindData(title.Index(), title.No);
    SetSelectData();
}

void AccountTitleManager::SetSelectFrame(const AccountTitleFrameData& frame)
{
    if (frame.IsEmpty() || IsSelectData(frame))
        return;
    SelectFrameData = FindFrameData(frame.Index(), frame.No);
    SetSelectData();
}

void AccountTitleManager::SetSelectColor(int32_t index)
{
    SelectColorDataIndex = index;
    if (m_popup)
        m_popup->SetColor(SelectColor());
}

bool AccountTitleManager::IsSelectData(const AccountTitleData& title) const
{
    return IsTitleEntry(SelectTitleData, title.Index(), title.No);
}

bool AccountTitleManager::IsSelectData(const AccountTitleFrameData& frame) const
{
    return IsTitleEntry(SelectFrameData, frame.Index(), frame.No);
}

void AccountTitleManager::SetSelectData()
{
    if (!m_popup)
        return;
    m_popup->SetData(SelectTitleData.get(), SelectFrameData.get());
    m_popup->SetColor(SelectColor());
    SetList();
}

void AccountTitleManager::SetList()
{
    m_popup->SetList(OwnFrameDataList, OwnTitleDataList, TextColorList);
}
