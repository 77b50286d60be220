#include "lobby/frame/QuickMenu.h"

#include "app/scenes/SceneManager.h"
#include "app/widgets/CountdownText.h"
#include "app/widgets/UIUnit_NewMark.h"
#include "core/ids/scenes.h"
#include "core/ids/shortcuts.h"
#include "core/scene/CanvasExts.h"
#include "core/text/StringFormatter.h"
#include "core/time/DateTimeExts.h"
#include "data/tables/events/ContentsUnlockTable.h"
#include "data/tables/system/InvisibleTable.h"
#include "data/tables/system/QuickMenuTable.h"
#include "economy/shop/ShopManager.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/Tween.h"

REGISTER(UIUnit_QuickMenu);
REGISTER(UIPage_QuickMenuGroup);

void QuickmenuModel::Init()
{
    CollectedQuickMenuInfo = TableData::QuickMenuTable::CollectQuckMenuInfo();
    std::erase_if(CollectedQuickMenuInfo, [](const QuickMenuInfo& entry) {
        return TableData::InvisibleTable::IsInvisibleQuickMenu(entry.index);
    });
}

// --- An entry ---

void UIUnit_QuickMenu::SetImage(std::string spriteName)
{
    CanvasExts::SafeSetSprite(m_imgIcon, ATLAS_NAME, std::move(spriteName));
}

void UIUnit_QuickMenu::SetName(std::string name)
{
    m_txtName->text = std::move(name);
}

void UIUnit_QuickMenu::SetNewMark(NewMarkUIType type)
{
    m_unitNewMark->SetType({type}, 0);
}

void UIUnit_QuickMenu::SetLockMsg(std::string message)
{
    m_txtLockMsg->text = std::move(message);
}

void UIUnit_QuickMenu::TempLock(int32_t contentsUnlockIndex)
{
    m_contentsUnlockIndex = contentsUnlockIndex;
    CountdownText::Stop(m_txtLockMsg);
    if (m_shortcutData.Type() == ShortCutType::BlackDiaExchange)
        return LockByExchangeWeek();

    const bool isLocked = !TableData::ContentsUnlockTable::IsOpen(contentsUnlockIndex);
    m_objLock->SetActive(isLocked);
    if (isLocked)
        SetLockMsg(TableData::ContentsUnlockTable::Find(contentsUnlockIndex)->UnlockShortMsg());
}

void UIUnit_QuickMenu::LockByExchangeWeek()
{
    DateTime openTime;
    DateTime calcTime;
    DateTime closeTime;
    DateTime nextOpenTime;
    switch (ShopManager::GetBlackDiaSchedule(openTime, calcTime, closeTime, nextOpenTime)) {
    case ShopManager::ScheduleStatus::Opened: return m_objLock->SetActive(false);
    case ShopManager::ScheduleStatus::Calc:
        return LockUntil(calcTime, "System.Corvane.CurrencyExchange.Remain.Calculate.Name",
                         {this, [this] { m_objLock->SetActive(false); }});
    case ShopManager::ScheduleStatus::Closed:
        return LockUntil(DateTimeExts::IsTimePassed(closeTime) ? nextOpenTime : calcTime,
                         "System.Corvane.CurrencyExchange.Remain.Reopen.Name", {this, [this] { TempLock(); }});
    }
}

void UIUnit_QuickMenu::LockUntil(DateTime end, std::string_view tag, Then<> over)
{
    m_objLock->SetActive(!DateTimeExts::IsTimePassed(end));
    if (DateTimeExts::IsTimePassed(end))
        return;
    const auto words = [tag](int64_t seconds) {
        return FormatTag(tag) + "\n" + DateTimeExts::GetRemainTime(TimeSpan::OfSeconds(double(seconds)));
    };
    CountdownText::StartUntil(m_txtLockMsg, end, words, std::move(over));
}

// The target is copied, because the jump may fill the menu anew.
void UIUnit_QuickMenu::OnClickMenu()
{
    const GameData::ShortCutData target = m_shortcutData;
    SceneManager::RemoveSceneStackTo(SceneType::Lobby);
    target.Go();
    onClickCallback();
}

// --- The menu ---

// A closed menu is switched off, so that it costs nothing in a frame.
void UIPage_QuickMenuGroup::OnCreated()
{
    UIBase::OnCreated();
    m_twnOpen->finished.Add(this, [this] { SetActive(IsShow); });
}

void UIPage_QuickMenuGroup::Initialize()
{
    IsShow = false;
    m_twnOpen->ToStart();
    m_twnShade->ToStart();
    SetActive(false);
    QuickmenuModel model;
    model.Init();
    OnChangedQuickMenu(model.CollectedQuickMenuInfo);
}

void UIPage_QuickMenuGroup::OnChangedQuickMenu(const std::vector<QuickMenuInfo>& entries)
{
    m_objRoot->SetActive(!entries.empty());
    while (m_units.size() < entries.size())
        m_units.push_back(Instantiate(m_template.Get(), m_objRoot->transform)->Get<UIUnit_QuickMenu>());

    for (size_t i = 0; i < m_units.size(); ++i) {
        UIUnit_QuickMenu& unit = *m_units[i];
        unit.SetActive(i < entries.size());
        if (i >= entries.size())
            continue;
        unit.SetImage(entries[i].spriteName);
        unit.SetName(entries[i].name);
        unit.SetNewMark(entries[i].newMarkType);
        unit.SetShortCutData(entries[i].shortcutData);
        unit.SetOnClickCallback({this, [this] { HideQuickMenu(); }});
        unit.TempLock(entries[i].contentsUnlock);
    }
}

void UIPage_QuickMenuGroup::OnClickQuickMenu()
{
    IsShow = true;
    SetActive(true);
    m_objShade->SetActive(true);
    for (const Ref<UIUnit_QuickMenu>& unit : m_units)
        unit->TempLock();
    m_twnOpen->Play(/*forward=*/true);
    m_twnShade->Play(/*forward=*/true);
}

void UIPage_QuickMenuGroup::HideQuickMenu()
{
    if (!std::exchange(IsShow, false))
        return;

    // What lies below takes taps at once, but stays dark until the menu is gone. A popup that the menu opens would
    // otherwise follow a flash.
    m_objShade->SetActive(false);
    m_twnShade->Play(/*forward=*/false);
    m_twnOpen->Play(/*forward=*/false);
}
