#include "unused/data/InGameCollectData.h"

#include "core/io/BinaryUtil.h"

#include <nlohmann/json.hpp>

void InGameCollectData::Fighter::SetAccumCriticalDamage(double damage, int32_t count)
{
    accumCriticalDamage = damage;
    accumCriticalImpactCount = count;
}

void InGameCollectData::Fighter::SetAccumNormalDamage(double damage, int32_t count)
{
    accumNormalDamage = damage;
    accumNormalImpactCount = count;
}

std::string InGameCollectData::ToString() const
{
    return Ombrine::BinaryUtil::ToBase64(WriteJson(*this).dump(-1, ' ', false, Json::error_handler_t::replace));
}
