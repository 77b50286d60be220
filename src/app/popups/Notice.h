#pragma once
#include <string_view>

// Shows the text of a localisation tag as a toast (UIPopup_TimeNotice), which closes itself after `seconds` of real
// time. Replaces a notice that is still shown.
void Notice(std::string_view tag, float seconds = 2);
