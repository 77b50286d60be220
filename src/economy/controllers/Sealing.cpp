#include "economy/controllers/Sealing.h"

#include "app/popups/Notice.h"
#include "app/scenes/SceneManager.h"
#include "app/widgets/UIUnit_RemainTime.h"
#include "core/text/StringFormatter.h"
#include "core/time/DateTimeExts.h"
#include "data/messages/WalletMessages.h"
#include "data/model/equipment/ControllerBoxData.h"
#include "data/model/equipment/ControllerItemData.h"
#include "data/model/equipment/ControllerJewelData.h"
#include "economy/boxes/ControllerBoxManager.h"
#include "economy/controllers/AssetList.h"
#include "economy/controllers/ControllerItemManager.h"
#include "economy/controllers/Equipment.h"
#include "economy/jewels/ControllerJewelManager.h"
#include "economy/wallet/QuilvexController.h"
#include "economy/wallet/UIPopup_ConfirmLinkWallet.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "modes/matching/MatchingController.h"
#include "net/NetworkManager.h"
#include "net/web/calls/ControllerCalls.h"

REGISTER(UIPopup_ConfirmSealing, "P_ConfirmSealing_canvas");
REGISTER(UIUnit_Sealing);

void UIPopup_ConfirmSealing::Open(Then<std::string> confirmed, bool isUnSealed, std::string tokenID)
{
    OpenPopup(&UIPopup_ConfirmSealing::SetData, std::move(confirmed), isUnSealed, std::move(tokenID));
}

void UIPopup_ConfirmSealing::SetData(Then<std::string> confirmed, bool isUnSealed, std::string tokenID)
{
    onConfirmSealing = std::move(confirmed);
    m_assetId = std::move(tokenID);
    m_btnSealing->object->SetActive(isUnSealed);
    m_btnUnSealing->object->SetActive(!isUnSealed);
    m_txtTitle->text =
        FormatTag(isUnSealed ? "System.Corvane.Sealing.PopUp.Title.Name" : "System.Corvane.Unsealing.PopUp.Title.Name");
    m_txtDesc->text = FormatTag(isUnSealed ? "System.Corvane.Sealing.PopUp.Desc.01.Name"
                                           : "System.Corvane.Unsealing.PopUp.Desc.01.Name");
}

void UIPopup_ConfirmSealing::OnClickSealing()
{
    Close();
    const Then<> proceed{onConfirmSealing.screen,
                         [confirmed = onConfirmSealing, tokenId = m_assetId] { confirmed(tokenId); }};
    if (QuilvexController::Instance()->ConnectedWallet)
        return proceed();
    const Then<> openLinkWallet{proceed.screen, [proceed] { UIPopup_ConfirmLinkWallet::Open(proceed); }};
    QuilvexController::Instance()->SendCheckWallet(proceed, openLinkWallet);
}

void UIUnit_Sealing::SetData(bool isUnSealed, DateTime coolTime, DateTime firstCoolTime)
{
    SetActive(Equipment::ShowsTokens());
    if (!isActive())
        return;
    const DateTime next = DateTimeExts::IsTimePassed(firstCoolTime) ? coolTime : firstCoolTime;
    m_btnSealing->object->SetActive(isUnSealed);
    m_btnUnSealing->object->SetActive(!isUnSealed);
    m_btnSealingCover->SetActive(MatchingController::Matching() || !DateTimeExts::IsTimePassed(next));
    m_btnUnSealingCover->SetActive(MatchingController::Matching());
    m_unitSealingRemainTime->object->SetActive(isUnSealed);
    if (isUnSealed)
        m_unitSealingRemainTime->SetData({this, [this, coolTime] { SetData(true, coolTime); }}, next);
}

std::shared_ptr<GameData::ControllerItemData> Equipment::InList(const GameData::ControllerItemData& controller)
{
    return AssetList::Find(ControllerItemManager::Instance()->ControllerItemDatas(), controller.AssetID());
}

std::shared_ptr<GameData::ControllerJewelData> Equipment::InList(const GameData::ControllerJewelData& jewel)
{
    return AssetList::Find(ControllerJewelManager::Instance()->ControllerJewelDatas(), jewel.AssetID());
}

std::shared_ptr<GameData::ControllerBoxData> Equipment::InList(const GameData::ControllerBoxData& box)
{
    return AssetList::Find(ControllerBoxManager::Instance()->ControllerBoxDatas(), box.AssetID());
}

void Equipment::SendSealChange(SealType type, bool seals, std::string tokenId, std::function<void(int64_t)> apply,
                               Then<> changed)
{
    const Then<> show = ThenIfHere{ControllerItemManager::Instance(), [=] {
                                       changed();
                                       Notice(seals ? "System.Corvane.NFT.TimeNotice.Sealed.01.Name"
                                                    : "System.Corvane.NFT.TimeNotice.Unsealed.01.Name");
                                   }};
    const auto answered = [=](const VYRQuilvex::SealResponse& reply) {
        apply(reply.sealCoolTime);
        show();
    };
    const auto send = seals ? &ControllerCalls::SendSealing : &ControllerCalls::SendUnsealing;
    std::invoke(send, *NetworkManager::WEB<ControllerCalls>(), std::move(tokenId), static_cast<int32_t>(type),
                Then<const VYRQuilvex::SealResponse&>{ControllerItemManager::Instance(), answered})
        .OnErrorOk(SceneManager::GotoLobby);
}
