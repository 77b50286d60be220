#include "sdk/bridge/CallbackManager.h"

#include "engine/base/Log.h"
#include "engine/base/Reset.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"
#include "sdk/bridge/CallbackMessage.h"

#include <atomic>

namespace VelquorS::Internal {
static std::map<int32_t, CallbackManager::OnResponse> sHandlerDic;
static std::atomic<int32_t> sHandlerNum = 0;
static Ref<VQSceneObject> vqSceneObject;
static const bool s_resetsHandlers = OnReset(
    [] {
        sHandlerDic.clear();
        sHandlerNum = 0;
        vqSceneObject = nullptr;
    },
    true);

int32_t CallbackManager::AddHandler(OnResponse handler)
{
    if (!handler)
        return 0;
    const int32_t number = GetetHandlerNum();
    sHandlerDic[number] = std::move(handler);
    return number;
}

void CallbackManager::RemoveHandler(int32_t handlerNum)
{
    sHandlerDic.erase(handlerNum);
}

CallbackManager::OnResponse CallbackManager::GetHandler(int32_t handlerNum)
{
    if (handlerNum == 0)
        return {};
    const auto found = sHandlerDic.find(handlerNum);
    if (found == sHandlerDic.end())
        throw ReadError(fmt::format("there is no handler {}", handlerNum));
    return found->second;
}

int32_t CallbackManager::GetetHandlerNum()
{
    return ++sHandlerNum;
}

VQSceneObject* CallbackManager::VelquorSceneObject()
{
    if (!vqSceneObject)
        vqSceneObject = World::Find<VQSceneObject>();
    if (!vqSceneObject)
        vqSceneObject = SceneObject::Create("VQSceneObject")->Add<VQSceneObject>();
    return vqSceneObject;
}

void CallbackManager::SetVelquorSceneObject(VQSceneObject* value)
{
    VQSceneObject* held = vqSceneObject;
    if (held && value && held != value)
        Destroy(value->object);
    else
        vqSceneObject = value;
}
} // namespace VelquorS::Internal

REGISTER(VQSceneObject);

void VQSceneObject::Callback(std::string res)
{
    using namespace VelquorS::Internal;
    try {
        const CallbackMessage message(std::move(res));
        if (const auto handler = CallbackManager::GetHandler(message.GetHandlerNum()))
            handler(message);
    } catch (const std::exception& error) {
        engine::Log::Error("An answer of the SDK was dropped: {}", error.what());
    }
}

void VQSceneObject::OnCreated()
{
    VelquorS::Internal::CallbackManager::SetVelquorSceneObject(this);
    World::KeepAcrossLoads(object);
}

void VQSceneObject::OnDestroyed()
{
    const VQSceneObject* held = VelquorS::Internal::vqSceneObject;
    if (held == this)
        VelquorS::Internal::CallbackManager::SetVelquorSceneObject(nullptr);
}
