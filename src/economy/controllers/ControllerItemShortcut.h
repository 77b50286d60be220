#pragma once

namespace GameData {
class ShortCutData;
}

// Opens the screen of the controller items.
struct ControllerItemShortcut {
    static void ShortCut(const GameData::ShortCutData&);
};
