#pragma once
#include "app/ui/UIBase.h"
#include "data/model/goods/Goods.h"
#include "engine/scene/Child.h"

#include <span>

class GachaData;
class TweenReset;
class UIUnit_Currency_canvas;

// One result of a summon.
class UIUnit_GachaReward : public UIBase {
public:
    void SetData(std::string_view iconPath, bool isNew);

private:
    Child<RawImage> m_rawIcon;
    std::vector<Child<SceneObject>> m_objNew;
    FIELDS_OF(UIUnit_GachaReward, UIBase, m_rawIcon, m_objNew)
};

// Lists all results of a summon, and offers the same summon again. It is opened as a view, so that the summon popup can
// lie above it.
class UIPopup_GachaResult : public UIBase {
public:
    static void Open(std::shared_ptr<GachaData> gacha);

    // Tells whether the result at `place` is the first of a cartridge that the account didn't hold before, and whose
    // fighter's mastery is still closed.
    static bool IsNew(std::span<const GameData::Goods> results, size_t place);

    void SetData(std::shared_ptr<GachaData> gacha);
    bool EscapeEvent() override;

private:
    void SetGachaData(int32_t currencyCode, int32_t price, std::span<const GameData::Goods> results);

    void SetActiveUseBtn(bool active) { m_objUseCash->SetActive(active); }

    void OnClickOk();
    void OnClickClose();

    std::shared_ptr<GachaData> m_gachaData;

    Child<TweenReset> m_twnReset;
    Child<SceneObject> m_rectRewardGroup;

    // Results beyond these units are not shown.
    std::vector<Child<UIUnit_GachaReward>> m_unitReward;

    Child<SceneObject> m_objUseCash;
    Child<Text> m_txtButtonName;
    Child<UIUnit_Currency_canvas> m_unitCurrency;
    FIELDS_OF(UIPopup_GachaResult, UIBase, m_twnReset, m_rectRewardGroup, m_unitReward, m_objUseCash, m_txtButtonName,
              m_unitCurrency)
    METHODS(UIPopup_GachaResult, OnClickOk, OnClickClose)
};
