#include "lobby/mastery/UIPopup_FighterMasteryExchangePoint.h"

#include "app/sound/SoundManager.h"
#include "core/text/StringDefine.h"
#include "core/text/StringFormatter.h"
#include "data/tables/items/ItemTable.h"
#include "data/tables/system/ConfigTable.h"
#include "engine/ui/Text.h"
#include "lobby/mastery/BareRewardCell.h"
#include "lobby/rewards/UIPopup_CommonRewardAlarm.h"
#include "net/NetworkManager.h"
#include "net/web/calls/AccountCalls.h"

#include <algorithm>

REGISTER(UIPopup_FighterMasteryExchangePoint, "P_FighterMasteryExchangePoint_canvas");

void UIPopup_FighterMasteryExchangePoint::Open(Then<> onConfirm, std::shared_ptr<GameData::Item> cartridge)
{
    OpenPopup(&UIPopup_FighterMasteryExchangePoint::SetData, std::move(onConfirm), std::move(cartridge));
}

void UIPopup_FighterMasteryExchangePoint::OnCreated()
{
    PopupBase::OnCreated();
    m_inputExchangeCout->format = StringFormatter::ByTag("System.Mastery_PointExchangeValue.Name");
    m_inputExchangeCout->Connect(m_btnConfirm, {this, [this](int32_t count) { OnInputEnd(count); }});
}

void UIPopup_FighterMasteryExchangePoint::SetData(Then<> onConfirm, std::shared_ptr<GameData::Item> cartridge)
{
    m_onConfirm = std::move(onConfirm);
    m_item = std::move(cartridge);
    m_exchangeMaxCount = std::max(1, m_item->ItemCount());
    ShowBareReward(*m_unitItem, *m_item);
    if (const ItemProto* points = TableData::ItemTable::GetMasteryItem(m_item->CharacterIndex()))
        ShowBareReward(*m_unitExchangeItem, GameData::Item(points));
    SetCount(1);
}

void UIPopup_FighterMasteryExchangePoint::SetCount(int32_t count)
{
    m_exchangeCount = std::clamp(count, 1, m_exchangeMaxCount);
    UpdateCount();
}

void UIPopup_FighterMasteryExchangePoint::UpdateCount()
{
    const int64_t points = int64_t{m_exchangeCount} * TableData::ConfigTable::GetExchnageMasteryPoint();
    m_txtItemCount->text = FormatTag("System.Mastery_PointExchangeBaseValue.Name", m_exchangeCount, m_exchangeMaxCount);
    m_txtPointCount->text = FormatTag("System.Mastery_PointExchangeValue.Name", points);
    m_inputExchangeCout->Show(m_exchangeCount);
}

void UIPopup_FighterMasteryExchangePoint::OnClickConfirm()
{
    if (m_call.IsPending())
        return;
    m_call = NetworkManager::WEB<AccountCalls>()->SendFighterMasteryExchangePoint(
        m_item->CharacterIndex(), m_item->ItemIndex(), m_exchangeCount,
        ThenIfHere{this, [this](const std::optional<GameData::Goods>& reward) { OnExchanged(reward); }});
}

void UIPopup_FighterMasteryExchangePoint::OnExchanged(const std::optional<GameData::Goods>& reward)
{
    Close();
    m_onConfirm();
    if (!reward)
        return;
    UIPopup_CommonRewardAlarm::Open(*reward, FormatTag("System.Mastery_PointExchange_Result.Name"),
                                    FormatTag("System.Mastery_PointExchange_Result.Desc"));
    SoundManager::Instance()->PlaySound(StringDefine::MasteryExchangeSoundPath);
}
