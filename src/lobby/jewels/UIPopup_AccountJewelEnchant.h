#pragma once
#include "app/ui/PopupBase.h"
#include "app/widgets/ColorChanger.h"
#include "lobby/jewels/AccountJewelUnits.h"
#include "net/web/WebCall.h"

#include <vector>

// Asks before a jewel is raised, and sends the request. It stays open when the server refuses.
class UIPopup_AccountJewelEnchant : public PopupBase {
public:
    struct Task {
        AccountJewelStatType type{};
        int32_t level = 0;
        int32_t nextLevel = 0;

        // The material option, from 1 to 3. The main jewel costs nothing.
        int32_t moneyType = 0;

        // Runs after the reply has been applied, before its outcome is shown.
        Then<> enchanted;
    };

    static void Open(Task task) { OpenPopup(&UIPopup_AccountJewelEnchant::SetData, std::move(task)); }

    void OnClickOk();

private:
    void SetData(Task task);
    void OnEnchanted(int32_t enchantResult);

    Task m_task;
    WebCall m_call;

    Child<Text> m_txtDesc;
    Child<Text> m_txtLevel;
    Child<Text> m_txtNextLevel;
    FIELDS_OF(UIPopup_AccountJewelEnchant, PopupBase, m_txtDesc, m_txtLevel, m_txtNextLevel)
    METHODS(UIPopup_AccountJewelEnchant, OnClickOk)
};

// Shows a sub jewel before and after an enchantment.
class UIPopup_AccountJewelEnchantResult : public PopupBase {
public:
    struct Outcome {
        bool isSuccess = false;
        AccountJewelStatType type{};
        int32_t levelBefore = 0;
        int32_t levelAfter = 0;
    };

    static void Open(Outcome outcome) { OpenPopup(&UIPopup_AccountJewelEnchantResult::SetData, outcome); }

private:
    void SetData(Outcome outcome);

    // Entry 0 of each is the colour of a failure, and entry 1 that of a success.
    std::vector<Ref<ColorChanger>> m_colorChangers;
    Child<UIUnit_AccountJewel> m_unitJewel;
    Child<Text> m_txtMessage;
    Child<Text> m_txtCurrentLevel;
    Child<Text> m_txtCurrentDesc;
    Child<Text> m_txtResultLevel;
    Child<Text> m_txtResultDesc;
    Child<SceneObject> m_objSuccessEffect;
    Child<SceneObject> m_objFailEffect;
    FIELDS_OF(UIPopup_AccountJewelEnchantResult, PopupBase, m_colorChangers, m_unitJewel, m_txtMessage,
              m_txtCurrentLevel, m_txtCurrentDesc, m_txtResultLevel, m_txtResultDesc, m_objSuccessEffect,
              m_objFailEffect)
};
