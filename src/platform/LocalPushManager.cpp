#include "platform/LocalPushManager.h"

#include "app/settings/OptionManager.h"
#include "core/ids/goods.h"
#include "core/ids/settings.h"
#include "core/ids/tables.h"
#include "core/text/StringFormatter.h"
#include "core/time/DateTimeExts.h"
#include "data/model/equipment/ControllerItemData.h"
#include "data/model/equipment/MysteryBoxData.h"
#include "data/tables/events/LocalPushTable.h"
#include "economy/seasons/BattleModeScheduleController.h"

namespace local_push {
// The whole seconds until a notification is due. Without any, none is scheduled.
using Delay = std::optional<int64_t>;

static Delay SecondsUntil(DateTime time)
{
    return DateTimeExts::GetRemainTime(time).TotalSeconds();
}

// Shortens the delay to `time`, unless that has passed.
static void KeepSoonest(Delay& soonest, DateTime time)
{
    const Delay delay = SecondsUntil(time);
    if (delay >= 0 && (!soonest || delay < soonest))
        soonest = delay;
}

static void Reschedule(LocalPushType kind, SettingType option, Delay delay)
{
    const std::string key = LocalPushManager::GetPushKey(kind);
    OptionManager::RemoveLocalPush(key);
    const std::optional<std::string> text = delay ? LocalPushManager::CheckPushTable(kind) : std::nullopt;
    if (text)
        OptionManager::Instance()->SendLocalPush(option, key, *text, *delay);
}
} // namespace local_push

std::string LocalPushManager::GetPushKey(LocalPushType kind)
{
    return fmt::format("PushKey_{}", NameOf(kind));
}

std::optional<std::string> LocalPushManager::CheckPushTable(LocalPushType kind)
{
    const auto* row = TableData::LocalPushTable::Find([kind](const auto& row) { return row.pushType == kind; });
    if (!row || row->unused == 1)
        return std::nullopt;
    return FormatTag(row->pushString);
}

void LocalPushManager::RegistApRecoveryPush()
{
    CurrencyManager::Instance()->RegistAPListener({this, &LocalPushManager::OnActionPoints});
}

void LocalPushManager::RegistEnergyPush()
{
    CurrencyManager::Instance()->RegistEnergyListener({this, &LocalPushManager::OnEnergy});
}

void LocalPushManager::RegistControllerLevelUpPush()
{
    ControllerItemManager::Instance()->SetActionLevelUpItemChanged({this, &LocalPushManager::OnLevelUp});
}

void LocalPushManager::RegistControllerMintingCooltimePush()
{
    ControllerItemManager::Instance()->SetActionItemDataChanged({this, &LocalPushManager::OnControllers});
}

void LocalPushManager::RegistMysteryBoxOpenPush()
{
    ControllerItemManager::Instance()->SetActionMysteryBoxDataChanged({this, &LocalPushManager::OnMysteryBoxes});
}

void LocalPushManager::RegistTeamMatchOpenPush()
{
    BattleModeScheduleController::SetActionScheduleChanged({this, &LocalPushManager::OnSchedule});
}

void LocalPushManager::RefreshLocalPush(SettingType type)
{
    const ControllerItemManager& controllers = *ControllerItemManager::Instance();
    switch (type) {
    case SettingType::APRecoverPush: return OnActionPoints({});
    case SettingType::ControllerEnergyPush: return OnEnergy({});
    case SettingType::ControllerLevelUpPush:
        return OnLevelUp(controllers.IsLevelingItem(), controllers.LevelUpControllerItemData());
    case SettingType::ControllerMintingPush: return OnControllers(controllers.ControllerItemDatas());
    case SettingType::MysteryBoxOpenPush: return OnMysteryBoxes(controllers.MysteryBoxDatas());
    case SettingType::TeamMatchOpenPush: return OnSchedule();
    default: return;
    }
}

void LocalPushManager::OnActionPoints(CurrencyManager::ActionPoint)
{
    const CurrencyManager& money = *CurrencyManager::Instance();
    local_push::Reschedule(LocalPushType::APRecoverPush, SettingType::APRecoverPush,
                           money.IsFullAP() ? std::nullopt : local_push::SecondsUntil(money.APNextUpdateTime()));
}

void LocalPushManager::OnEnergy(CurrencyManager::ActionPoint)
{
    const CurrencyManager& money = *CurrencyManager::Instance();
    local_push::Reschedule(LocalPushType::ControllerEnergyPush, SettingType::ControllerEnergyPush,
                           money.IsFullEnergy() ? std::nullopt
                                                : local_push::SecondsUntil(money.EnergyNextUpdateTime()));
}

void LocalPushManager::OnLevelUp(bool isRunning, ControllerItemManager::Item item)
{
    local_push::Reschedule(LocalPushType::ControllerLevelUpPush, SettingType::ControllerLevelUpPush,
                           isRunning && item ? local_push::SecondsUntil(item->LevelUpTime()) : std::nullopt);
}

void LocalPushManager::OnControllers(const ControllerItemManager::ItemList& items)
{
    local_push::Delay soonest;
    for (const ControllerItemManager::Item& item : items)
        local_push::KeepSoonest(soonest, item->MintCoolTime());
    local_push::Reschedule(LocalPushType::ControllerMintingPush, SettingType::ControllerMintingPush, soonest);
}

void LocalPushManager::OnMysteryBoxes(const ControllerItemManager::MysteryBoxList& boxes)
{
    local_push::Delay soonest;
    for (const auto& box : boxes)
        if (box->State != MysteryBoxState::Lock)
            local_push::KeepSoonest(soonest, box->OpenTime);
    local_push::Reschedule(LocalPushType::MysteryBoxOpenPush, SettingType::MysteryBoxOpenPush, soonest);
}

void LocalPushManager::OnSchedule()
{
    local_push::Delay delay;
    const auto mode = BattleModeScheduleController::GetSelectModeData(ModeType::Multi_TeamMatch);
    if (mode && !mode->IsOpen())
        delay = mode->RemainOpenTime().TotalSeconds();
    local_push::Reschedule(LocalPushType::TeamMatchOpenPush, SettingType::TeamMatchOpenPush, delay);
}
