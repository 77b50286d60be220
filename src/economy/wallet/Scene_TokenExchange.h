#pragma once
#include "app/scenes/ScreenController.h"

// One visit to the token exchange. Without a linked wallet it offers the link first.
class Scene_TokenExchange : public ScreenController {
public:
    struct TokenExchangeParam : SceneParam {
        // The account is under an NFT sanction.
        bool IsBlock = false;
    };

    static constexpr int32_t EXCHANGE_HELPINDEX = 10010;

    bool Enter(const SceneParam* argument) override;
    void OpenUI() override;
    void HandleMessage(const Telegram& telegram) override;
    bool LeaveMode() override;

private:
    TokenExchangeParam m_param;
};
