#pragma once
#include "app/ui/UIBase.h"
#include "engine/scene/Child.h"

// Shows whether a wallet is linked with the account, and starts linking one.
class UIUnit_LinkWallet : public UIBase {
public:
    // Hides the unit in countries without wallets.
    void OnCreated() override;

    void OnEnabled() override { ShowState(); }

    void OnClickWalletLink();

private:
    void ShowState();
    void OpenLinkWallet();

    Child<SceneObject> m_objConnected;
    Child<SceneObject> m_objDisconnected;
    Child<SceneObject> m_objUnknown;
    FIELDS_OF(UIUnit_LinkWallet, UIBase, m_objConnected, m_objDisconnected, m_objUnknown)
    METHODS(UIUnit_LinkWallet, OnClickWalletLink)
};
