#pragma once
#include "engine/base/Fields.h"

#include <string>
#include <vector>

// The summary of a finished battle for the publisher's game log. The log expects the fields in this order.
struct InGameCollectData {
    // The combat figures of one fighter.
    struct Fighter {
        void SetAccumCriticalDamage(double damage, int32_t count);
        void SetAccumNormalDamage(double damage, int32_t count);

        void SetNormalMaxDamage(float damage) { normalNormalDamage = damage; }

        void SetCriticalMaxDamage(float damage) { normalCriticalDamage = damage; }

        void SetSkillUseCount(int32_t count) { normalFrequency = count; }

        void SetFinishMaxDamage(float damage) { finishNormalDamage = damage; }

        void SetFinishCriticalMaxDamage(float damage) { finishCriticalDamage = damage; }

        void SetFinishSkillUseCount(int32_t count) { finishFrequency = count; }

        int32_t order = 0;
        float hp = 0;
        float attack = 0;
        float defence = 0;
        float critical = 0;
        float criticalRate = 0;

        // The totals of all hits.
        double accumCriticalDamage = 0;
        int32_t accumCriticalImpactCount = 0;
        double accumNormalDamage = 0;
        int32_t accumNormalImpactCount = 0;

        // The largest hits of normal skills, and how often such skills were used.
        float normalNormalDamage = 0;
        float normalCriticalDamage = 0;
        int32_t normalFrequency = 0;

        // The largest hits of finish skills, and how often such skills were used.
        float finishNormalDamage = 0;
        float finishCriticalDamage = 0;
        int32_t finishFrequency = 0;

        FIELDS(Fighter, order, hp, attack, defence, critical, criticalRate, accumCriticalDamage,
               accumCriticalImpactCount, accumNormalDamage, accumNormalImpactCount, normalNormalDamage,
               normalCriticalDamage, normalFrequency, finishNormalDamage, finishCriticalDamage, finishFrequency)
    };

    void SetBattlePoint(int32_t battlePoint) { myBattlePoint = battlePoint; }

    void SetPlayTime(int32_t time) { playTime = time; }

    void SetFighters(std::vector<Fighter> list) { fighters = std::move(list); }

    // Returns the record as compact JSON, encoded in Base64.
    std::string ToString() const;

    // The publisher's id of the local player.
    std::string pid;

    int32_t playMode = 0;
    int32_t myBattlePoint = 0;
    int32_t playTime = 0;
    std::vector<Fighter> fighters{};

    FIELDS(InGameCollectData, pid, playMode, myBattlePoint, playTime, fighters)
};
