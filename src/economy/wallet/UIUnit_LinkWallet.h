#pragma once
#include "app/ui/UIBase.h"
#include "engine/scene/Child.h"

// Shows whether a wallet is linked with the account, and starts linking one.
class UIUnit_LinkWallet : public UIBase {
public:
    void OnClickWalletLink();

private:
    Child<SceneObject> m_objConnected;
    Child<SceneObject> m_objDisconnected;
    Child<SceneObject> m_objUnknown;
    FIELDS_OF(UIUnit_LinkWallet, UIBase, m_objConnected, m_objDisconnected, m_objUnknown)
    METHODS(UIUnit_LinkWallet, OnClickWalletLink)
};
