#pragma once
#include "app/ui/UIBase.h"

class MatchUserData;

// The page of the loading screen that presents both sides of a duel.
class UIPage_InGameLoadingScreen : public UIBase {
public:
    void SetData(const std::string& title, const MatchUserData& left, const MatchUserData& right, bool isMySideLeft);
    void SetData(const std::string& title, const std::vector<const MatchUserData*>& left,
                 const std::vector<const MatchUserData*>& right, bool isMySideLeft);

    FIELDS_OF(UIPage_InGameLoadingScreen, UIBase)
};
