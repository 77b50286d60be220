#pragma once

// Which buttons the pad hides for one fighter. Nothing sets these yet.
class ControllerOptionData {
public:
    void Reset() { *this = {}; }

    bool GuardLock = false;
    bool RollLock = false;
};
