#include "unused/sdk/UIView.h"

#include "sdk/bridge/Kit.h"
#include "unused/sdk/UIViewRotation.h"

namespace VelquorS {
static constexpr Kit NativeViewKit{.name = "UIView", .word = "uiview"};
static constexpr const char* NativeViewLogPrefix = "[UIViewCallback] UIViewCallback: ";

void UIView::Show(int32_t location, UIViewDelegate callback)
{
    NativeViewKit.Run("Show", {location, UIViewCallback::SetUIViewCallback(location, std::move(callback))},
                      fmt::format(": {}", location));
}

int32_t UIViewCallback::SetUIViewCallback(int32_t location, UIView::UIViewDelegate callback)
{
    return NativeViewKit.Listen(bool(callback), NativeViewLogPrefix, [=](const CallbackMessage& message) {
        const auto state = UIViewState(message.GetInt("uiviewState"));
        if (state == UIViewState::CLOSED)
            UIViewRotation::Instance().SetGameRotation(location, message.GetHandlerNum());
        else if (state == UIViewState::OPENED)
            UIViewRotation::Instance().SetAutoRotation(location, message.GetHandlerNum());
        callback(state);
    });
}

int32_t UIViewCallback::SetUIViewCallback(UIView::UIViewDelegate callback)
{
    return NativeViewKit.Listen(bool(callback), NativeViewLogPrefix, [callback](const CallbackMessage& message) {
        callback(UIViewState(message.GetInt("uiviewState")));
    });
}
} // namespace VelquorS
