#pragma once
#include "app/ui/PopupBase.h"
#include "net/web/WebCall.h"

class GachaData;
class UIUnit_Currency_canvas;
struct GachaDraw;

// Shows the price of a summon, and sends the draw when the player confirms. It stays open until a draw has succeeded.
class UIPopup_GachaSummon : public PopupBase {
public:
    // The gacha's ButtonIndex names the price.
    static void Open(std::shared_ptr<GachaData> gacha) { OpenPopup(&UIPopup_GachaSummon::SetData, std::move(gacha)); }

    // Does nothing while a draw is under way.
    void OnClickClose() override;

private:
    void SetData(std::shared_ptr<GachaData> gacha);
    bool CanPay() const;
    void OnClickOk();
    void SendGachaPlay();
    void RecvGachaPlay(const std::shared_ptr<GachaData>& gacha, GachaDraw draw);

    std::shared_ptr<GachaData> m_gachaData;
    WebCall m_drawing;

    Child<UIUnit_Currency_canvas> m_unitMyCurrency;
    Child<UIUnit_Currency_canvas> m_unitCurrency;
    Child<SceneObject> m_objBtnCover;
    Child<Text> m_txtButtonName;
    FIELDS_OF(UIPopup_GachaSummon, PopupBase, m_unitMyCurrency, m_unitCurrency, m_objBtnCover, m_txtButtonName)
    METHODS(UIPopup_GachaSummon, OnClickOk)
};
