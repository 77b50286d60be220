#include "net/web/WebCall.h"

#include "net/web/NetworkRequest.h"

WebCall WebCall::OnRefused(Then<int32_t> then) const
{
    if (const auto request = m_request.lock())
        request->refused = std::move(then);
    return *this;
}

WebCall WebCall::OnErrorOk(std::function<void()> action) const
{
    if (const auto request = m_request.lock())
        request->errorOkAction = std::move(action);
    return *this;
}

WebCall WebCall::InBackground() const
{
    if (const auto request = m_request.lock())
        request->MoveToBackground();
    return *this;
}

bool WebCall::IsPending() const
{
    const auto request = m_request.lock();
    return request && !request->IsDirty();
}
