#pragma once
#include "app/messages/IHandleMessage.h"
#include "app/ui/UIBase.h"
#include "engine/scene/Child.h"

class CanvasUnit_SingleMatchFighter;
class Character;
class UIUnit_Latency;

// One fighter of a team in the HUD: its picture, how its round ended, and its owner's connection.
// Its template is "Prefabs/UI_Data/Canvas_Unit/ingame/CanvasUnit_InGameFighterSlot", which may be given any size.
class CanvasUnit_InGameFighterSlot : public UIBase, public IHandleMessage {
public:
    void Initialize() override;

    // Null shows an empty slot.
    void SetData(const Character* character, bool isMyTeam);

    void SetResult(const Character* character);

    // Shows this account's latency from now on. Practice has none.
    void SetLatency(const std::string& ownerAccountID);

    void ShowDisconnnect(bool value);

    void HandleMessage(const Telegram& telegram) override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    std::string m_accountId;

    Ref<CanvasUnit_SingleMatchFighter> m_unitFighterSlot;
    Child<SceneObject> m_objWinGroup;
    Child<SceneObject> m_objLoseGroup;
    Child<SceneObject> m_objOutline;
    Child<SceneObject> m_objDisconnect;
    Ref<UIUnit_Latency> m_unitLatency;
    FIELDS_OF(CanvasUnit_InGameFighterSlot, UIBase, m_unitFighterSlot, m_objWinGroup, m_objLoseGroup, m_objOutline,
              m_objDisconnect, m_unitLatency)
};
