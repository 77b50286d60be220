#pragma once
#include "battle/Fwd.h"
#include "core/math/Fixed64.h"
#include "core/patterns/CallbackListener.h"
#include "core/patterns/ComponentSingleton.h"

// Holds the hits of a combo for the HUD's damage display. Recording is switched off, so the list stays empty.
class HitDamageRecorder : public ComponentSingleton<HitDamageRecorder> {
public:
    using Listener = CallbackListener<>::Callback;

    struct HitDamageInfo {
        int32_t impactID = 0;
        int32_t frame = 0;
        int32_t damage = 0;
        bool isHit = false;
        bool isMaxMode = false;
        Fixed64 decreaseRatio;

        bool IsNone() const { return frame == 0 && damage == 0; }

        // Gives "(Max) (-25%) 1200 (34F)".
        std::string ToString() const;
    };

    static bool UseSystem() { return false; }

    void ResetData(int64_t /*entityID*/) {}

    void RecordStop() { IsRecording = false; }

    void Release() { RecordStop(); }

    HitDamageInfo GetLastInfo() const { return hitDamageInfos.empty() ? HitDamageInfo{} : hitDamageInfos.back(); }

    void RegistHitInfoChanged(const Listener& listener) { m_onChangedhitInfo.RegistListener(listener); }

    void RemoveHitInfoChanged(const Listener& listener) { m_onChangedhitInfo.RemoveListener(listener); }

    // Nothing calls these yet.
    void RecordStart(int64_t /*entityID*/, int32_t /*currentFrame*/) {}

    void AddImpact(int64_t /*entityID*/, int32_t /*damage*/, int32_t /*frame*/, int32_t /*impactID*/,
                   Fixed64 /*decreaseRatio*/, bool /*isMaxMode*/)
    {}

    void RemoveMissImpact(int64_t /*entityID*/, int32_t /*frame*/, int32_t /*impactID*/) {}

    void AddImpactTry(SkillImpactInfo*, int32_t /*frame*/) {}

    int64_t TargetEntityID = 0;
    int32_t StartFrame = 0;
    bool IsRecording = false;
    int32_t totalDamage = 0;
    int32_t hitCombo = 0;
    std::vector<HitDamageInfo> hitDamageInfos;

    FIELDS_OF(HitDamageRecorder, Component)

private:
    CallbackListener<> m_onChangedhitInfo;
};
