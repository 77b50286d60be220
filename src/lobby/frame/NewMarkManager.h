#pragma once
#include "core/ids.h"
#include "core/patterns/Singleton.h"

#include <map>

// Keeps the red dots of the menus.
class NewMarkManager : public Singleton<NewMarkManager> {
public:
    // Both forget every flag.
    void Initialize() { m_newMarkState.clear(); }

    void Release() { m_newMarkState.clear(); }

    // Sets the flag of a red dot, and announces it with UIUpdate_NewMark.
    void Register(NewMarkUIType type, bool value);

    // Makes the dots look at their flags again.
    void UpdateNewMarkMessage();

    // `index` names the attendance event of EachAttendance or the pass of EachBattlePass. The event pages answer for
    // these two types, whatever was registered. ControllerItem is also on while a controller has points to place.
    bool GetNewMarkState(NewMarkUIType type, int32_t index = 0) const;

private:
    std::map<NewMarkUIType, bool> m_newMarkState;
};
