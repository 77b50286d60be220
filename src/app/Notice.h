#pragma once
#include <string_view>

// Tells something that needs no answer: the text of a tag, in a UIPopup_TimeNotice that goes away by itself.
void Notice(std::string_view tag, float seconds = 2);
