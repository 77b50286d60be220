#include "builder/content/Figures.h"

#include "builder/content/Steps.h"

#include <algorithm>

#include <fmt/format.h>

namespace builder {
namespace {
const std::string FigureFile = "figures/Figure.json";
const std::string PosesFile = "figures/Poses.json";
const std::string ClipsFile = "figures/Clips.json";

// The height of "Bip001". It is never posed, because the capsule that takes hits follows it.
constexpr float RootHeight = 0.9f;

// The paints that all fighters share. "cloth" and "skin" are each fighter's own.
struct SharedPaint {
    const char* name;
    const char* color;
    bool isOutlined = true;
};

constexpr SharedPaint SharedPaints[] = {{"dark", "#33303f"}, {"white", "#f5f1e6"}, {"ink", "#1c1826", false}};

// The game remembers a material's defaults by its name, so no two materials have the same.
std::string PaintPath(const std::string& fighter, const std::string& paint)
{
    const bool isShared = std::ranges::find(SharedPaints, paint, &SharedPaint::name) != std::end(SharedPaints);
    return fmt::format("Prefabs/Character/{0}/{0}_{1}", isShared ? "Common" : fighter, paint);
}

// The colour stands in "_Color", because skills overwrite the tint. A value that a skill adds to those listed would
// need memory during a fight. An unlit surface has no outline, whatever its colour.
Json FigureMaterial(const Json& color, bool isOutlined)
{
    return {{"shader", isOutlined ? "Ombrine/Character V3" : "Unlit"},
            {"values",
             {{"_Color", color},
              {"_TintColor", "#ffffff"},
              {"_TintAmount", 0},
              {"_RimColor", "#fd5700"},
              {"_RimWidth", 1},
              {"_RimPower", 0},
              {"_Opacity", 1},
              {"_BurnAmount", 1.25},
              {"_OutlineColor", "#1c1826"}}}};
}

Json FigureObject(const std::string& name)
{
    return {{"name", name}, {"layer", "Character"}};
}

// `side` mirrors the shape. The axes that the shape's "build" marks grow with the fighter's build.
Json MakeShape(const Json& shape, const Draft::Fighter& fighter, float side, Vec3 growsByDefault)
{
    CheckMembers(shape, {"mesh", "size", "at", "rotation", "paint", "build", "pair"}, fighter.origin + ", figure");
    const auto vector = [&](const char* name, Vec3 otherwise) {
        return shape.contains(name) ? ReadVector(shape[name]) : otherwise;
    };
    const std::string mesh = shape.at("mesh");
    const float build = fighter.definition.at("look").at("build");
    const Vec3 growth = Vec3{1, 1, 1} + vector("build", growsByDefault) * (build - 1);
    const Vec3 perUnit{1, mesh == "Capsule" ? 0.5f : 1, 1};

    Json object = FigureObject(mesh);
    object["position"] = WriteVector(Scale(vector("at", {}), {side, 1, 1}));
    object["rotation"] = WriteVector(Scale(vector("rotation", {}), {1, side, side}));
    object["scale"] = WriteVector(Scale(Scale(ReadVector(shape.at("size")), growth), perUnit));
    object["components"].push_back({{"type", "Renderer"},
                                    {"mesh", "@" + mesh},
                                    {"materials", {"@" + PaintPath(fighter.name, shape.at("paint"))}}});
    return object;
}

void AppendShapes(Json& objects, const Json& shapes, const Draft::Fighter& fighter, int32_t side, Vec3 growsByDefault)
{
    for (const Json& shape : shapes) {
        objects.push_back(MakeShape(shape, fighter, side < 0 ? -1 : 1, growsByDefault));
        if (shape.value("pair", false))
            objects.push_back(MakeShape(shape, fighter, -1, growsByDefault));
    }
}

// Leaves out the keys that have the same value as both of their neighbours.
Json MakeTrack(const std::vector<float>& frames, const std::vector<Vec3>& values)
{
    Json::array_t track;
    for (size_t i = 0; i < frames.size(); ++i) {
        if (i > 0 && values[i] == values[i - 1] && (i + 1 == frames.size() || values[i] == values[i + 1]))
            continue;
        Json key = WriteVector(values[i]);
        key.insert(key.begin(), frames[i]);
        track.push_back(std::move(key));
    }
    return track;
}

Json MakeClip(const Figures& figures, const Json& definition, const std::string& origin)
{
    const bool isOfLoopingSkill = definition.value("skill", Json::object()).value("m_isLoop", false);
    return {{"frames", definition.at("frames")},
            {"loop", definition.value("loop", isOfLoopingSkill)},
            {"keys", figures.MakeKeys(definition, origin)},
            {"events", definition.value("events", Json::array())}};
}

// Walking and running clips last as long as each fighter takes for their "stride", or else the feet would slide.
void AddClipAtPaceOfEach(Draft& draft, const std::string& name, const Json& definition, const std::string& origin)
{
    const float frames = definition.at("frames");
    const float stride = definition.at("stride");
    const Json common = draft.FindAsset(Figures::ClipPath(name))->json;
    for (const Draft::Fighter& fighter : draft.fighters) {
        Json clip = common;
        AtPlace(fighter.origin + ", row",
                [&] { clip["rate"] = frames * fighter.definition.at("row").at("move").get<float>() / stride; });
        draft.AddAsset(Figures::OwnClipPath(fighter.name, name), std::move(clip), origin);
    }
}

void AddPaintedFigure(Draft& draft, const Figures& figures, const Draft::Fighter& fighter)
{
    const Json& look = fighter.definition.at("look");
    CheckMembers(look, {"build", "skin", "head"}, fighter.origin + ", look");
    draft.AddAsset(PaintPath(fighter.name, "cloth"), FigureMaterial(fighter.definition.at("colour"), true),
                   fighter.origin);
    draft.AddAsset(PaintPath(fighter.name, "skin"), FigureMaterial(look.at("skin"), true), fighter.origin);
    draft.AddAsset(Figures::FigurePath(fighter.name), figures.MakeFigure(fighter, figures.PoseOf("stance", PosesFile)),
                   fighter.origin);
}

void AddFighterFigure(Draft& draft, const Figures& figures, const Draft::Fighter& fighter)
{
    AddPaintedFigure(draft, figures, fighter);
    AddPaintedFigure(draft, figures, Figures::RivalOf(fighter));

    // The common skills stand in every fighter's list.
    for (const Draft::Skill& skill : fighter.skills)
        if (const std::string path = Figures::SkillClipPath(skill.name); !draft.FindAsset(path))
            AtPlace(skill.origin,
                    [&] { draft.AddAsset(path, MakeClip(figures, skill.definition, skill.origin), skill.origin); });
}

// A clip's own keys are laid over those of its poses.
void TurnPosesIntoKeys(const Figures& figures, Draft::Asset& clip)
{
    Json keys = figures.MakeKeys(clip.json, clip.origin);
    keys.update(clip.json.value("keys", Json::object()));
    clip.json["keys"] = std::move(keys);
    clip.json.erase("poses");
    clip.json.erase("even");
}
} // namespace

std::string Figures::FigurePath(const std::string& fighter)
{
    return fmt::format("Prefabs/Character/{0}/{0}Figure", fighter);
}

Json Figures::OwnPaints(const std::string& fighter)
{
    Json materials = Json::array();
    for (const char* paint : {"cloth", "skin"})
        materials.push_back({{"m_rendererName", paint}, {"m_mat", "@" + PaintPath(fighter, paint)}});
    return materials;
}

Draft::Fighter Figures::RivalOf(const Draft::Fighter& fighter)
{
    Draft::Fighter rival{.name = fighter.name + "Rival", .origin = fighter.origin, .definition = fighter.definition};
    rival.definition["colour"] = fighter.definition.at("rivalColour");
    return rival;
}

std::string Figures::ClipPath(const std::string& clip)
{
    return "Prefabs/Character/Clips/" + clip;
}

std::string Figures::OwnClipPath(const std::string& fighter, const std::string& clip)
{
    return fmt::format("Prefabs/Character/{}/{}", fighter, clip);
}

std::string Figures::SkillClipPath(const std::string& skill)
{
    return ClipPath("Skill_" + skill);
}

Figures::Figures(const Draft& draft) : m_poses(draft.ReadJsonFile(PosesFile))
{
    AtPlace(FigureFile, [&] { ReadBone(draft.ReadJsonFile(FigureFile), -1, 0); });
}

void Figures::ReadBone(const Json& json, int32_t parent, int32_t side)
{
    CheckMembers(json, {"bone", "pair", "at", "touches", "shapes", "children"}, FigureFile);
    Bone bone{.kind = json.at("bone"), .side = side, .parent = parent, .shapes = json.value("shapes", Json::array())};
    bone.name = fmt::format("Bip001 {}{}", side < 0 ? "L " : side > 0 ? "R " : "", bone.kind);
    if (json.contains("at"))
        bone.offset = Scale(ReadVector(json["at"]), {side < 0 ? -1.0f : 1.0f, 1, 1});
    for (const Json& contact : json.value("touches", Json::array()))
        bone.contacts.push_back({ReadVector(contact), contact.at(3)});

    const int32_t index = std::ssize(m_bones);
    m_bones.push_back(std::move(bone));
    for (const Json& child : json.value("children", Json::array())) {
        const bool isPair = child.value("pair", false);
        ReadBone(child, index, isPair ? -1 : side);
        if (isPair)
            ReadBone(child, index, 1);
    }
}

Pose Figures::PoseOf(const Json& key, const std::string& origin) const
{
    const std::string name = key.is_array() ? key.at(1) : key;
    const auto found = m_poses.find(name);
    if (found == m_poses.end())
        throw ContentError(origin, fmt::format("the pose {} is not found", name));
    if (key.size() < 3)
        return Pose::Read(*found, PosesFile + ", " + name);
    Json changed = *found;
    changed.update(key[2]);
    return Pose::Read(changed, origin);
}

Vec3 Figures::PelvisPosition(const Pose& pose) const
{
    std::vector<std::pair<Vec3, Quat>> placed;
    float lowest = 0;
    for (const Bone& bone : m_bones) {
        auto [position, rotation] = bone.parent < 0 ? std::pair<Vec3, Quat>() : placed[bone.parent];
        position = position + rotation * bone.offset;
        if (const std::optional<Vec3> angles = pose.AnglesOf(bone.kind, bone.side))
            rotation = rotation * Quat::Euler(angles->x, angles->y, angles->z);
        placed.emplace_back(position, rotation);
        for (const Contact& contact : bone.contacts)
            lowest = std::min(lowest, (position + rotation * contact.center).y - contact.radius);
    }
    return {0, pose.air - lowest - RootHeight, pose.pelvis.y};
}

Json Figures::MakeBone(int32_t index, const Draft::Fighter& fighter, const Pose& pose) const
{
    const Bone& bone = m_bones[index];
    const Json& look = fighter.definition.at("look");
    Json object = FigureObject(bone.name);
    object["position"] =
        WriteVector(bone.parent < 0 ? PelvisPosition(pose) : Scale(bone.offset, {look.at("build"), 1, 1}));
    object["rotation"] = WriteVector(pose.AnglesOf(bone.kind, bone.side).value_or(Vec3{}));

    Json children = Json::array();
    AppendShapes(children, bone.shapes, fighter, bone.side, {1, 0, 1});
    if (bone.kind == "Head")
        AppendShapes(children, look.at("head"), fighter, 0, {});
    for (int32_t child = index + 1; child < std::ssize(m_bones); ++child)
        if (m_bones[child].parent == index)
            children.push_back(MakeBone(child, fighter, pose));
    object["children"] = std::move(children);
    return object;
}

// The shadow must be the first child of "Translate": a grab zeroes that child's place, and nothing puts it back.
Json Figures::MakeFigure(const Draft::Fighter& fighter, const Pose& pose) const
{
    Json shadow = FigureObject("shadow");
    shadow["components"].push_back({{"type", "Renderer"}});
    Json root = FigureObject("Bip001");
    root["position"] = WriteVector({0, RootHeight, 0});
    root["children"].push_back(MakeBone(0, fighter, pose));
    Json translate = FigureObject("Translate");
    translate["children"].push_back(std::move(shadow));
    translate["children"].push_back(std::move(root));
    Json figure = FigureObject(fighter.name + "Figure");
    figure["children"].push_back(std::move(translate));
    return figure;
}

// The engine blends straight from key to key. Moments in between ease the way, and keep the body on the ground.
std::vector<Figures::Moment> Figures::MomentsOf(const Json& clip, const std::string& origin) const
{
    constexpr int32_t MostSteps = 4;
    constexpr float TumblingAngle = 20; // needs a moment in every frame
    const bool isEven = clip.value("even", false);
    std::vector<Moment> moments;
    for (const Json& key : clip.at("poses")) {
        const Moment next{key.at(0), PoseOf(key, origin)};
        if (next.frame > clip.at("frames").get<float>() || (!moments.empty() && next.frame <= moments.back().frame))
            throw ContentError(origin,
                               fmt::format("the pose at frame {} is out of order or after the end", next.frame));
        const Moment last = moments.empty() ? next : moments.back();
        const float length = next.frame - last.frame;
        const bool isTumbling = std::abs(next.pose.pelvis.x - last.pose.pelvis.x) > TumblingAngle;
        const int32_t steps = isTumbling ? int32_t(length) : std::min(int32_t(length + 1) / 2, MostSteps);
        for (int32_t step = 1; step < steps; ++step) {
            const float t = float(step) / steps;
            moments.push_back(
                {last.frame + length * t, Pose::Mix(last.pose, next.pose, isEven ? t : t * t * (3 - 2 * t))});
        }
        moments.push_back(next);
    }
    return moments;
}

// Whoever goes forward in a skill leaves the ground for it, so that no foot slides. `steps` are those of the skill.
void Figures::LiftSteps(std::vector<Moment>& moments, const Json& steps)
{
    constexpr float LeastWay = 0.15f;   // metres
    constexpr float StepHeight = 0.07f; // metres
    float from = 0;
    for (const Json& step : steps) {
        const float to = step.at(0);
        for (float frame = from + 1; step.at(1).get<float>() >= LeastWay && frame < to; ++frame) {
            const auto next = std::ranges::lower_bound(moments, frame, {}, &Moment::frame);
            if (next == moments.end())
                break;
            if (next == moments.begin())
                continue;
            const Moment& last = *std::prev(next);
            Moment lifted{frame, Pose::Mix(last.pose, next->pose, (frame - last.frame) / (next->frame - last.frame))};
            lifted.pose.air = std::max(lifted.pose.air, StepHeight);
            if (next->frame == frame)
                *next = lifted;
            else
                moments.insert(next, lifted);
        }
        from = to;
    }
}

Json Figures::MakeKeys(const Json& clip, const std::string& origin) const
{
    std::vector<Moment> moments = MomentsOf(clip, origin);
    LiftSteps(moments, clip.value("steps", Json::array()));
    std::vector<float> frames;
    std::vector<Vec3> values;
    for (const Moment& moment : moments) {
        frames.push_back(moment.frame);
        values.push_back(PelvisPosition(moment.pose));
    }
    Json keys = {{m_bones[0].name + ":position", MakeTrack(frames, values)}};
    for (const Bone& bone : m_bones) {
        if (!Pose().AnglesOf(bone.kind, bone.side))
            continue;
        std::ranges::transform(moments, values.begin(),
                               [&](const Moment& moment) { return *moment.pose.AnglesOf(bone.kind, bone.side); });
        keys[bone.name] = MakeTrack(frames, values);
    }
    return keys;
}

void AddFigures(Draft& draft)
{
    const Figures figures(draft);
    for (auto& [key, asset] : draft.assets)
        if (asset.json.contains("poses"))
            AtPlace(asset.origin, [&figures, &clip = asset] { TurnPosesIntoKeys(figures, clip); });

    const Json clips = draft.ReadJsonFile(ClipsFile);
    for (const auto& clip : clips.items()) {
        const std::string origin = ClipsFile + ", " + clip.key();
        CheckMembers(clip.value(), {"frames", "loop", "even", "stride", "poses", "events"}, origin);
        AtPlace(origin, [&] {
            draft.AddAsset(Figures::ClipPath(clip.key()), MakeClip(figures, clip.value(), origin), origin);
            if (clip.value().contains("stride"))
                AddClipAtPaceOfEach(draft, clip.key(), clip.value(), origin);
        });
    }

    for (const SharedPaint& paint : SharedPaints)
        draft.AddAsset(PaintPath("", paint.name), FigureMaterial(paint.color, paint.isOutlined), FigureFile);
    for (const Draft::Fighter& fighter : draft.fighters)
        AtPlace(fighter.origin, [&] { AddFighterFigure(draft, figures, fighter); });
}
} // namespace builder
