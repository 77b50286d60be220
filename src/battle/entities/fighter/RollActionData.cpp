#include "battle/entities/fighter/RollActionData.h"

void RollActionData::SetSKillMoveInfo(std::span<const SkillMoveInfo> infoList)
{
    if (infoList.empty())
        return;
    SkillMoveInfoList.clear();
    float depth = 0;
    for (const SkillMoveInfo& segment : infoList) {
        if (segment.fFrame == 0 && segment.vPos == Vec3{} && segment.fNormalizedTime == 0)
            continue;
        SkillMoveInfoList.push_back(segment);
        depth += segment.vPos.z;
    }
    if (depth == 0)
        return;
    for (SkillMoveInfo& segment : SkillMoveInfoList)
        segment.vPos.z = Distacne * (segment.vPos.z / depth);
}
