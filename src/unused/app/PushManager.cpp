#include "unused/app/PushManager.h"

#include "app/settings/OptionManager.h"
#include "unused/sdk/Push.h"

void PushManager::IsEnableLocalPush(SettingType option, SettingType nightOption, std::function<void(bool)> answered)
{
    using Allow = VelquorS::Push::Allow;
    VelquorS::Push::GetAllowPushNotification([=](const VelquorS::MaybeResult& result, Allow, Allow game, Allow night) {
        const OptionManager& options = *OptionManager::Instance();
        const bool allowsPush = game == Allow::On && options.GetValue(option) > 0;
        const bool allowsNight = night == Allow::On && options.GetValue(nightOption) > 0;
        answered(result && result->IsSuccess() && allowsPush && allowsNight);
    });
}
