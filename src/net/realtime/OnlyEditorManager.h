#pragma once
#include "core/patterns/ComponentSingleton.h"
#include "data/model/fighters/TeamDeck.h"

namespace Ombrine::Editor {
// Holds a developer's settings for trying connection failures out. It survives scene loads, and the client reads none
// of them.
class OnlyEditorManager : public ComponentSingleton<OnlyEditorManager> {
public:
    void OnCreated() override { World::KeepAcrossLoads(object); }

    bool TestUserConnectionFail = true;
    bool UserConnectionFail = true;
    int32_t TestErrorState = -1;

    // The opponent's fighter in each slot of its deck.
    std::array<int32_t, CharacterData::TeamDeck::MaxSlotCount> m_otherUserCharacterIndex{};

    FIELDS_OF(OnlyEditorManager, Component, TestUserConnectionFail, UserConnectionFail, TestErrorState,
              m_otherUserCharacterIndex)
};
} // namespace Ombrine::Editor
