#pragma once
#include <string_view>

// Tells something that needs no answer: the text of a tag, which goes away by itself.
void Notice(std::string_view tag, float seconds = 2);
