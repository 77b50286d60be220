#pragma once
#include "app/ui/Then.h"
#include "core/patterns/ComponentSingleton.h"
#include "data/messages/MessageFwd.h"
#include "engine/math/Math.h"

#include <span>
#include <unordered_set>

class UIPopup_AccountTitle;
struct AccountTitleData;
struct AccountTitleFrameData;

// Keeps the titles and title frames that the account owns, and those that it shows, and runs the popup that chooses.
class AccountTitleManager : public ComponentSingleton<AccountTitleManager> {
public:
    void Initialize() { MakeTextColor(); }

    // Reads the title colours from the configuration, and skips those that are malformed.
    void MakeTextColor();

    // With Update the list is all that the account owns; with Take it has just been received. An entry replaces an
    // owned one with the same item number, and one that the table lacks is skipped.
    void UpdateAccountTitleList(std::span<const AccountTitleIndexInfo> titles, DataRefreshType refresh);
    void UpdateAccountTitleBGList(std::span<const AccountTitleBGIndexInfo> backgrounds, DataRefreshType refresh);

    // What is applied need not be among the owned entries, but it needs a row in its table.
    void SetApplyData(const AccountTitleInfo& title);
    void SetApplyTitle(int32_t index, int32_t no);
    void SetApplyFrame(int32_t index, int32_t no);
    void SetApplyColor(int32_t index);

    // Both return null for an entry that is not owned.
    std::shared_ptr<AccountTitleData> FindData(int32_t index, int32_t no) const;
    std::shared_ptr<AccountTitleFrameData> FindFrameData(int32_t index, int32_t no) const;

    // Both are true until a server has reported the index as owned.
    bool IsFirstAcquireAccountTitle(int32_t index) const { return !m_titleAcquireHistory.contains(index); }

    bool IsFirstAcquireAccountTitleFrame(int32_t index) const { return !m_frameAcquireHistory.contains(index); }

    // Returns an entry of the list of title colours, or white when there is no such entry.
    Color GetColor(int32_t index) const;

    // Both return 0 while nothing is applied.
    int32_t ApplyTitleDataIndex() const;
    int32_t ApplyFrameDataIndex() const;

    // Fetches the owned lists and opens the chooser. `confirm` runs when the server has accepted a new choice.
    void Open(Then<> confirm = {});
    void Close();

    // Sends the edited choice. Does nothing unless it has both a title and a frame.
    void Apply();

    // These edit the choice. An empty entry is ignored.
    void SetSelectTitle(const AccountTitleData& title);
    void SetSelectFrame(const AccountTitleFrameData& frame);
    void SetSelectColor(int32_t index);

    bool IsSelectData(const AccountTitleData& title) const;
    bool IsSelectData(const AccountTitleFrameData& frame) const;

    Color SelectColor() const { return GetColor(SelectColorDataIndex); }

    // What the account shows. Title and frame are null until they are known.
    std::shared_ptr<AccountTitleData> ApplyTitleData;
    std::shared_ptr<AccountTitleFrameData> ApplyFrameData;
    Color ApplyColor;
    int32_t ApplyColorIndex = 0;

    // The choice that is being edited.
    std::shared_ptr<AccountTitleData> SelectTitleData;
    std::shared_ptr<AccountTitleFrameData> SelectFrameData;
    int32_t SelectColorDataIndex = 0;

    std::vector<std::shared_ptr<AccountTitleData>> OwnTitleDataList;
    std::vector<std::shared_ptr<AccountTitleFrameData>> OwnFrameDataList;
    std::vector<Color> TextColorList;

    FIELDS_OF(AccountTitleManager, Component)

private:
    void OpenChooser();

    // These bring the open popup up to date.
    void SetSelectData();
    void SetList();

    // The table indexes that have ever been owned or applied.
    std::unordered_set<int32_t> m_titleAcquireHistory;
    std::unordered_set<int32_t> m_frameAcquireHistory;

    Ref<UIPopup_AccountTitle> m_popup;
    Then<> m_confirm;
};
