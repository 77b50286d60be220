#pragma once
#include "app/ui/PopupBase.h"
#include "engine/scene/Child.h"

#include <functional>

// A pad on which the player types a number. Only UIPopup_MakeRoom opens it, which nothing opens yet.
class UIPopup_NumberPad_canvas : public PopupBase {
public:
    static constexpr size_t NUMBER_MAX_LENGTH = 6;

    // The action runs each time the player confirms a number. The pad stays open.
    static void OpenForRoomNumber(std::function<void(int32_t)> confirm);

private:
    void SetData(std::function<void(int32_t)> confirm);
    void SetResultNumber(std::string digits);
    void OnClickNumber(int32_t digit);
    void OnClickBack();

    void OnClickClear() { SetResultNumber(""); }

    void OnClickConfirm();

    std::function<void(int32_t)> onConfirmResultNumber;
    std::string m_digits;

    std::vector<Child<Text>> m_resultNumber = Parts<Text>(NUMBER_MAX_LENGTH);
    FIELDS_OF(UIPopup_NumberPad_canvas, PopupBase, m_resultNumber)
    METHODS(UIPopup_NumberPad_canvas, OnClickNumber, OnClickBack, OnClickClear, OnClickConfirm)
};
