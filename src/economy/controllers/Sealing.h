#pragma once
#include "app/ui/PopupBase.h"
#include "core/time/DateTime.h"

class UIUnit_RemainTime;

namespace GameData {
class ControllerItemData;
class ControllerJewelData;
class ControllerBoxData;
} // namespace GameData

// Asks before a controller, a jewel or a box is sealed or unsealed, and sees to it that a wallet is linked.
class UIPopup_ConfirmSealing : public PopupBase {
public:
    // `confirmed` gets the token id back, and sends the request.
    static void Open(Then<std::string> confirmed, bool isUnSealed, std::string tokenID);

private:
    void SetData(Then<std::string> confirmed, bool isUnSealed, std::string tokenID);
    void OnClickSealing();

    void OnClickUnSealing() { OnClickSealing(); }

    Then<std::string> onConfirmSealing;
    std::string m_assetId; // the token id

    Child<Button> m_btnSealing;
    Child<Button> m_btnUnSealing;
    Child<Text> m_txtTitle;
    Child<Text> m_txtDesc;
    FIELDS_OF(UIPopup_ConfirmSealing, PopupBase, m_btnSealing, m_btnUnSealing, m_txtTitle, m_txtDesc)
    METHODS(UIPopup_ConfirmSealing, OnClickSealing, OnClickUnSealing)
};

// The button that seals or unseals, with the countdown until sealing is allowed. Hides itself where tokens are hidden.
class UIUnit_Sealing : public UIBase {
public:
    // Sealing is allowed when both times have passed.
    void SetData(bool isUnSealed, DateTime coolTime, DateTime firstCoolTime = {});

    Then<> onSealing;

private:
    void OnClickSealing() { onSealing(); }

    void OnClickUnSealing() { onSealing(); }

    Child<Button> m_btnSealing;
    Child<Button> m_btnUnSealing;
    Child<SceneObject> m_btnSealingCover;
    Child<SceneObject> m_btnUnSealingCover;
    Child<UIUnit_RemainTime> m_unitSealingRemainTime;
    FIELDS_OF(UIUnit_Sealing, UIBase, m_btnSealing, m_btnUnSealing, m_btnSealingCover, m_btnUnSealingCover,
              m_unitSealingRemainTime)
    METHODS(UIUnit_Sealing, OnClickSealing, OnClickUnSealing)
};

namespace Equipment {
enum class SealType { Controller = 1, Jewel = 2, Box = 3 };

// `apply` gets the end of the new cool-down in milliseconds since 1970, also when the screen has gone. A refusal
// without a message of its own (see WebResults.cpp) leads back to the lobby.
void SendSealChange(SealType type, bool seals, std::string tokenId, std::function<void(int64_t)> apply, Then<> changed);

// Each returns the asset as the list of the player's assets holds it now, or null.
std::shared_ptr<GameData::ControllerItemData> InList(const GameData::ControllerItemData& controller);
std::shared_ptr<GameData::ControllerJewelData> InList(const GameData::ControllerJewelData& jewel);
std::shared_ptr<GameData::ControllerBoxData> InList(const GameData::ControllerBoxData& box);

// Asks the player, then seals an unsealed asset or unseals a sealed one, and says so.
template <class Asset>
void ChangeSeal(SealType type, std::shared_ptr<Asset> asset, Then<> changed)
{
    const bool seals = asset->IsUnSealed;
    const auto apply = [asset, seals](int64_t coolTime) {
        // After a lost reply the list comes anew, while the view still shows the old object.
        for (const std::shared_ptr<Asset>& each : {asset, InList(*asset)})
            if (each)
                seals ? each->Seal(coolTime) : each->UnSeal(coolTime);
    };
    const auto send = [=](std::string tokenId) { SendSealChange(type, seals, std::move(tokenId), apply, changed); };
    UIPopup_ConfirmSealing::Open({changed.screen, send}, seals, asset->TokenID());
}
} // namespace Equipment
