#include "battle/ui/options/UIPopup_OptionSetting.h"

#include "app/settings/OptionManager.h"
#include "battle/ui/options/UIPopup_KeySettingDisplay.h"
#include "core/ids/controls.h"
#include "core/ids/platform.h"
#include "economy/wallet/UIUnit_LinkWallet.h"
#include "platform/UIUnit_SignInChannel_canvas.h"

REGISTER(UIPopup_OptionSetting, "P_OptionSetting_canvas");
REGISTER(UIUnit_OptionSettingTitleItem);
REGISTER(UIUnit_OptionSettingTab);
REGISTER(UIPage_OptionSettingGroup);

namespace {
template <class Row>
Row* AddOptionRow(const Child<Row>& original, const UIPage_OptionSettingGroup& page, std::string title)
{
    SceneObject* copy = Instantiate(original->object, page.RootTransform());
    copy->SetActive(true);
    Row* row = copy->Get<Row>();
    row->SetTitleText(std::move(title));
    return row;
}

void MoveChannelsToEnd(UIPopup_OptionSetting::SignInUnits units, std::initializer_list<SNSManager_Channel> order)
{
    for (const SNSManager_Channel channel : order)
        for (const UIUnit_SignInChannel_canvas* unit : units)
            if (unit->m_channel == channel)
                unit->transform->SetSiblingIndex(-1);
}
} // namespace

void UIPopup_OptionSetting::OnCreated()
{
    PopupBase::OnCreated();
    for (const UIUnit_OptionSettingTab* unit : m_unitTabs) {
        if (!unit->ToggleTab())
            continue;
        unit->ToggleTab()->changed.Add(this, [this, tab = unit->TabType()](bool on) {
            if (on)
                OnChangedTabType(tab);
        });
    }
}

void UIPopup_OptionSetting::SetCallback(std::function<void(OptionSettingTabType)> tabChanged,
                                        std::function<void()> accountReset)
{
    m_onTabChanged = std::move(tabChanged);
    m_onClickAccountReset = std::move(accountReset);
}

void UIPopup_OptionSetting::SetCallback_KeySetup(std::function<void()> save, std::function<void()> reset,
                                                 std::function<void(GameData::KeyData)> keyData,
                                                 std::function<void(KeyMappingType)> joystickSelect)
{
    m_onClickKeySetupSave = std::move(save);
    m_onClickKeySetupReset = std::move(reset);
    m_unitKeySetupListener->SetCallback(std::move(keyData));
    m_unitJoystickSelect->SetCallback(std::move(joystickSelect));
}

void UIPopup_OptionSetting::SetCallback_KeySetupEnd(std::function<bool()> cancel, std::function<void()> closed)
{
    m_onCancelKeySetup = std::move(cancel);
    m_onClosed = std::move(closed);
}

UIUnit_OptionSettingTitleItem* UIPopup_OptionSetting::CreateOptionTitleItem(OptionSettingTabType tab, std::string title)
{
    return AddOptionRow(m_titleItemTemplate, *FindPageGroup(tab), std::move(title));
}

UIUnit_OptionSettingItem* UIPopup_OptionSetting::CreateOptionItem(OptionSettingTabType tab, SettingType type,
                                                                  std::string title)
{
    UIUnit_OptionSettingItem* row = AddOptionRow(m_itemTemplate, *FindPageGroup(tab), std::move(title));
    row->SetSettingType(type);
    m_optionSettingItems.emplace_back(row);
    return row;
}

UIUnit_OptionSettingItem* UIPopup_OptionSetting::FindItem(SettingType type) const
{
    for (UIUnit_OptionSettingItem* row : m_optionSettingItems)
        if (row->SettingType() == type)
            return row;
    return nullptr;
}

UIUnit_OptionSettingItem* UIPopup_OptionSetting::FindItem(SettingType type, KeySettingType action) const
{
    for (UIUnit_OptionSettingItem* row : m_optionSettingItems)
        if (row->SettingType() == type && row->KeySettingType() == action)
            return row;
    return nullptr;
}

UIUnit_OptionSettingTab* UIPopup_OptionSetting::FindTabUnit(OptionSettingTabType tab) const
{
    for (UIUnit_OptionSettingTab* unit : m_unitTabs)
        if (unit->TabType() == tab)
            return unit;
    return nullptr;
}

UIPage_OptionSettingGroup* UIPopup_OptionSetting::FindPageGroup(OptionSettingTabType tab) const
{
    for (UIPage_OptionSettingGroup* page : m_pageGroups)
        if (page->TabType() == tab)
            return page;
    return nullptr;
}

OptionSettingTabType UIPopup_OptionSetting::GetFirstTab() const
{
    for (const UIUnit_OptionSettingTab* unit : m_unitTabs)
        if (unit->object->IsActiveInHierarchy())
            return unit->TabType();
    return OptionSettingTabType::None;
}

void UIPopup_OptionSetting::SelectTab(OptionSettingTabType tab)
{
    for (const UIUnit_OptionSettingTab* unit : m_unitTabs)
        if (unit->TabType() == tab && unit->ToggleTab())
            unit->ToggleTab()->Set(true);
}

void UIPopup_OptionSetting::SetActivePageGroup(OptionSettingTabType tab)
{
    for (UIPage_OptionSettingGroup* page : m_pageGroups)
        page->SetActive(page->TabType() == tab);
}

void UIPopup_OptionSetting::InitSignInStatus(const std::function<void(SNSManager_Channel)>& onClickSignIn)
{
    const auto units = object->FindAllBelow<UIUnit_SignInChannel_canvas>();
    for (UIUnit_SignInChannel_canvas* unit : units) {
        unit->Initialize();
        unit->m_onClickSignIn = onClickSignIn;
    }
    SetGoogleUnitFirst(units);
    if (const UIUnit_LinkWallet* wallet = object->FindBelow<UIUnit_LinkWallet>())
        wallet->transform->SetSiblingIndex(-1);
}

void UIPopup_OptionSetting::SetGoogleUnitFirst(SignInUnits units)
{
    using enum SNSManager_Channel;
    MoveChannelsToEnd(units, {GoogleSignIn, SigninWithApple, Mail});
}

void UIPopup_OptionSetting::SetConnectedState(SNSManager_Channel channel, bool connected)
{
    for (UIUnit_SignInChannel_canvas* unit : object->FindAllBelow<UIUnit_SignInChannel_canvas>(Which::All))
        unit->SetConnectedState(channel, connected);
}

void UIPopup_OptionSetting::OnClickClose()
{
    OptionManager::Instance()->SendStorageData();
    Close();
    if (m_onClosed)
        m_onClosed();
}

bool UIPopup_OptionSetting::EscapeEvent()
{
    return (m_onCancelKeySetup && m_onCancelKeySetup()) || PopupBase::EscapeEvent();
}

void UIPopup_OptionSetting::OnChangedTabType(OptionSettingTabType tab)
{
    if (m_onTabChanged)
        m_onTabChanged(tab);
}

void UIPopup_OptionSetting::OnClickAccountReset()
{
    if (m_onClickAccountReset)
        m_onClickAccountReset();
}

void UIPopup_OptionSetting::OnClickKeySetupSave()
{
    if (m_onClickKeySetupSave)
        m_onClickKeySetupSave();
}

void UIPopup_OptionSetting::OnClickKeySetupReset()
{
    if (m_onClickKeySetupReset)
        m_onClickKeySetupReset();
}

void UIPopup_OptionSetting::OnClickKeyDisplay()
{
    UIPopup_KeySettingDisplay::Open();
}

// --- Nothing calls these yet ---

void UIPopup_OptionSetting::SetSIWAUnitFirst(SignInUnits units)
{
    using enum SNSManager_Channel;
    MoveChannelsToEnd(units, {SigninWithApple, GoogleSignIn, Mail});
}
