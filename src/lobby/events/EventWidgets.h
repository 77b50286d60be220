#pragma once
#include "core/time/DateTime.h"
#include "engine/base/Fwd.h"

#include <string_view>

// What the tabs, pages and popups of events all show.
namespace EventWidgets {
// Keeps the time that is left in the label, and ends on the text that says that it is over. While more than a year is
// left, the label shows the text "Game.Event.Ongoing" instead. That reads "Ends this month"; docs/events.md says why.
void CountDown(Text* label, DateTime closeTime);

// The image stays hidden unless the picture loads.
void LoadBackground(RawImage* image, std::string_view picture);
} // namespace EventWidgets
