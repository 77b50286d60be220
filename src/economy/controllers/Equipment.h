#pragma once
#include "core/ids.h"
#include "engine/base/Fwd.h"

#include <memory>
#include <string>

class ColorChanger;
class UIUnit_Currency_canvas;

namespace GameData {
class ControllerBoxData;
class ControllerItemData;
class ControllerJewelData;
} // namespace GameData

// What the screens of controllers, jewels and boxes share.
namespace Equipment {
using Item = std::shared_ptr<GameData::ControllerItemData>;
using Jewel = std::shared_ptr<GameData::ControllerJewelData>;
using Box = std::shared_ptr<GameData::ControllerBoxData>;

// Is false in the countries in which tokens, seals and their marks are hidden.
bool ShowsTokens();

// Returns how full a bar is. A bar without a maximum is empty.
float Share(float value, float maximum);

// Grades and jewel types count from 1. One without a preset gets the first.
void ShowPreset(ColorChanger& changer, int32_t number);

void ShowPicture(RawImage* image, const GameData::ControllerItemData& item);
std::string LevelText(int32_t level);
std::string StatName(ControllerItemStatType type);

// The first writes a whole amount, the second one that may have a fraction.
void ShowPrice(UIUnit_Currency_canvas& unit, int32_t currency, int32_t amount);
void ShowDecimalPrice(UIUnit_Currency_canvas& unit, int32_t currency, float amount);

bool CanPay(int32_t currency, double amount);

// Like CanPay, but a player who can't pay is told so with the text of the tag.
bool CheckPrice(int32_t currency, double amount, std::string_view tag);

// A reason to turn an action down, and the tag of its notice.
struct Objection {
    bool applies = false;
    std::string_view tag;
};

// Shows the notice of the first objection that applies. Returns true when none does.
bool Allows(std::initializer_list<Objection> objections);

// Returns false, with a notice, while a match is being searched.
bool CheckNotMatching();
} // namespace Equipment
