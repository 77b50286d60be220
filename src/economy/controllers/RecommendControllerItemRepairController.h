#pragma once
#include "app/ui/PopupBase.h"

// Reminds the player after a battle that the equipped controller needs repair.
struct RecommendControllerItemRepairController {
    // Allows the next TryOpen to show the reminder.
    static void ShowRepairPopup(bool show);

    // Returns whether the reminder has opened. Uses up the permission in either case.
    static bool TryOpen();

    // Opens the repair of the equipped controller.
    static void OpenControllerRepairPopup();
};

// Says that the equipped controller is worn or broken, and leads to its repair.
class UIPopup_RecommendControllerRepair : public PopupBase {
public:
    void SetData(bool isBroken);

private:
    void OnClickRepair();

    Child<Text> m_txtTitle;
    Child<Text> m_txtMsg;
    FIELDS_OF(UIPopup_RecommendControllerRepair, PopupBase, m_txtTitle, m_txtMsg)
    METHODS(UIPopup_RecommendControllerRepair, OnClickRepair)
};
