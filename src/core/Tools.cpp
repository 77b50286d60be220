#include "core/Tools.h"

#include "core/math/FloatCompare.h"
#include "core/text/Global.h"
#include "core/text/StringExts.h"
#include "core/time/SyncClock.h"
#include "core/time/Time.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Renderer.h"
#include "engine/scene/SceneObject.h"

namespace Ombrine {
// --- Space ---

bool Tools::IsNearInPlane(Vec3 self, Vec3 target, float tolerance)
{
    const float x = target.x - self.x, z = target.z - self.z;
    return FloatCompare::LessOrEqualTo(x * x + z * z, tolerance * tolerance);
}

bool Tools::IsIntersectsBound(const Bounds& lhs, const Bounds& rhs)
{
    if (lhs.extents.x < 0 || rhs.extents.x < 0)
        return false; // of a collider that is off
    const auto isBelow = [](Vec3 min, Vec3 max) {
        return FloatCompare::LessOrEqualTo(min.x, max.x) && FloatCompare::LessOrEqualTo(min.y, max.y) &&
               FloatCompare::LessOrEqualTo(min.z, max.z);
    };
    return isBelow(lhs.Min(), rhs.Max()) && isBelow(rhs.Min(), lhs.Max());
}

int32_t Tools::AngleDir(Vec3 fwd, Vec3 targetDir, Vec3 up)
{
    const float side = Dot(up, Cross(fwd, targetDir));
    return (side > 0) - (side < 0);
}

float Tools::GetAngle(Vec3 fwd, Vec3 targetDir)
{
    constexpr float Degrees = 57.29578f;
    const float lengths = std::sqrt(SquaredLength(fwd) * SquaredLength(targetDir));
    const float angle = lengths < 1e-15f ? 0 : ACos(std::clamp(Dot(fwd, targetDir) / lengths, -1.0f, 1.0f)) * Degrees;
    return AngleDir(fwd, targetDir, {0, 1, 0}) == -1 ? 360 - angle : angle;
}

static Quat WithoutRoll(const Transform& trans)
{
    const Vec3 angles = trans.Rotation().Euler();
    return Quat::Euler(angles.x, angles.y, 0);
}

// The scale of its parents applies to the turned vector, in their own axes.
Vec3 Tools::TransformVector(const Transform* trans, Vec3 vec)
{
    if (!trans)
        return vec;
    const Vec3 turned = WithoutRoll(*trans) * Scale(trans->LocalScale(), vec);
    const Transform* parent = trans->Parent();
    return parent ? parent->VectorToWorld(parent->Rotation().Inverse() * turned) : turned;
}

Vec3 Tools::InverseTransformVector(const Transform* trans, Vec3 vec)
{
    if (!trans)
        return vec;
    if (const Transform* parent = trans->Parent())
        vec = parent->Rotation() * parent->VectorToLocal(vec);
    const Vec3 turned = WithoutRoll(*trans).Inverse() * vec, scale = trans->LocalScale();
    const auto divide = [](float value, float by) { return by != 0 ? value / by : 0; };
    return {divide(turned.x, scale.x), divide(turned.y, scale.y), divide(turned.z, scale.z)};
}

Vec3 Tools::TransformDirection(const Transform* trans, Vec3 vec)
{
    return trans ? WithoutRoll(*trans) * vec : vec;
}

Vec3 Tools::InverseTransformDirection(const Transform* trans, Vec3 vec)
{
    return trans ? WithoutRoll(*trans).Inverse() * vec : vec;
}

// --- Models ---

Transform* Tools::FindInParents(Transform* tm, std::string_view name)
{
    while (tm && tm->object->name != name)
        tm = tm->Parent();
    return tm;
}

Transform* Tools::FindBone(ZoomCamera_Bone bone, Transform* transform)
{
    static constexpr std::string_view names[] = {
        "Bip001 Spine",  "Bip001 Neck",   "Bip001 Head",   "Bip001 L Hand", "Bip001 L Calf", "Bip001 L Foot",
        "Bip001 R Hand", "Bip001 R Calf", "Bip001 R Foot", "Headname",      "Bip001 Spine1",
    };
    const auto index = static_cast<size_t>(bone);
    return transform && index < std::size(names) ? transform->FindBelow(names[index]) : nullptr;
}

void Tools::SetShadowMaterial(SceneObject* rootObject, Material* material)
{
    if (!rootObject)
        return;
    for (const Ref<Renderer>& renderer : rootObject->FindAllBelow<Renderer>(Which::All)) {
        const std::string& name = renderer->object->name;
        if (!StringExts::ContainsIgnoreCase(name, "shadow") || StringExts::ContainsIgnoreCase(name, "fx"))
            continue;
        renderer->receivesShadows = false;
        renderer->castsShadows = true;
        renderer->materials = {material};
        renderer->object->layer = static_cast<int32_t>(GameDefine_Layer::Shadow);
    }
}

// --- Waits ---

Routine Tools::WaitForRealSeconds(float time)
{
    time = std::max(time, 0.0f);
    if (SyncClock::current->m_enableSync) {
        const int32_t end = SyncClock::current->m_currentFrame + FloatConvert::RoundToInt(time / FixedTime) + 1;
        while (SyncClock::current->m_enableSync && SyncClock::current->m_currentFrame < end)
            co_await NextFrame();
    } else { // not by the game's clock: a duel that begins meanwhile puts it back to 0
        const double start = Clock::RealTime();
        while (FloatCompare::LessThan((Clock::RealTime() - start) * Time::BattleSpeed, time))
            co_await NextFrame();
    }
}

// --- Texts ---

// Major, minor, build and sequence, as far as the text goes on with a dot and one or two digits.
static std::array<int32_t, 4> GetAppVersionParts(std::string_view appVersion)
{
    std::array<int32_t, 4> parts{0, 0, 0, 1};
    for (int32_t& part : parts) {
        const size_t digits = std::min({appVersion.find_first_not_of("0123456789"), appVersion.size(), size_t{2}});
        if (digits == 0)
            break;
        Global::TryParseInt(appVersion.substr(0, digits), part);
        appVersion.remove_prefix(digits);
        if (!appVersion.starts_with('.'))
            break;
        appVersion.remove_prefix(1);
    }
    return parts;
}

std::string Tools::GetAppVersion(std::string_view appVersion, int32_t count)
{
    const auto [major, minor, build, seq] = GetAppVersionParts(appVersion);
    return count < 4 ? fmt::format("{}.{}.{}", major, minor, build)
                     : fmt::format("{}.{}.{}_{:02}", major, minor, build, seq);
}

// What is missing or no number counts as 0.
static int32_t TakePart(std::string_view& version)
{
    int32_t part = 0;
    const size_t dot = version.find('.');
    Global::TryParseInt(version.substr(0, dot), part);
    version = dot == version.npos ? std::string_view() : version.substr(dot + 1);
    return part;
}

int32_t Tools::CompareVersion(std::string_view ver1, std::string_view ver2)
{
    for (int32_t i = 0; i < 3; ++i) {
        const int32_t part1 = TakePart(ver1), part2 = TakePart(ver2);
        if (part1 != part2)
            return part1 < part2 ? -1 : 1;
    }
    return 0;
}

static constexpr int32_t Kilo = 1024, Mega = Kilo * 1024;

static std::string InUnit(float size, float unit)
{
    return core::FormatNumber(size / unit, "N1");
}

std::string Tools::GetProperFileSizeUnitString(int64_t size, bool includeUnit)
{
    if (size < Kilo)
        return std::to_string(size);
    const auto bytes = static_cast<float>(size);
    return size < Mega ? InUnit(bytes, Kilo) + (includeUnit ? "KB" : "")
                       : InUnit(bytes, Mega) + (includeUnit ? "MB" : "");
}

std::string Tools::GetProperBytesPerSpeedUnitString(float speed)
{
    return speed < Mega ? InUnit(speed, Kilo) + "KB/s" : InUnit(speed, Mega) + "MB/s";
}

SettingType Tools::GetSoundSettingTypeByFullPath(std::string_view fullPath)
{
    const auto has = [&](std::string_view part) { return StringExts::ContainsIgnoreCase(fullPath, part); };
    if (has("resourcesassets/ui"))
        return has("bgm") ? SettingType::BGM : SettingType::SE;
    if (has("prefabs/snd/bgm") || has("bgm_"))
        return SettingType::BGM;
    if (has("prefabs/snd/voice") || has("prefabs/snd/dialogue"))
        return SettingType::VOICE;
    return has("prefabs/snd") ? SettingType::SE : SettingType::NONE;
}
} // namespace Ombrine
