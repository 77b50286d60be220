#pragma once
#include "core/ids.h"
#include "core/patterns/Singleton.h"

// Keeps the red dots of the menus.
class NewMarkManager : public Singleton<NewMarkManager> {
public:
    // Sets the flag of a red dot, and announces it with UIUpdate_NewMark.
    void Register(NewMarkUIType type, bool value);
};
