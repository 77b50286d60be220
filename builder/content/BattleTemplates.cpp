// The step that makes each fighter's battle template: its looks, and its skills with their effects.
#include "builder/content/Draft.h"
#include "builder/content/Figures.h"
#include "builder/content/Steps.h"

#include <algorithm>

#include <fmt/format.h>

namespace builder {
namespace {
const std::string EffectPatternsFile = "fighters/Common.json";

// What all fighters' templates have in common.
const std::string BaseFighterTemplate = "Prefabs/Character/Common/Fighter";

const std::string FighterController = "Prefabs/Controller/VYRCharacterController";

// The clips play this when a body strikes the ground.
const std::string FallSound = "Prefabs/SND/battle/Fall_01";

// The object below which the battle looks for the skills of fighters of the third grade.
const std::string SkillSetName = "Skills_C";

// A skill takes the next press this many frames before the fighter is free again. With more of them, the next skill
// would cut off blows and shots that are still to come. A tap that goes on with the combo may come earlier, and waits.
constexpr float InputBufferFrames = 8;

// A blow's box begins this far in front of the fighter's centre, which is just outside the body.
constexpr double BlowStart = 0.45;

// A fighter cries out this many frames before the skill's first effect.
constexpr double EffortLead = 2;

constexpr std::pair<std::string_view, const char*> StatesOfSlots[] = {
    {"Combo", "Combo"},
    {"ActiveSkill_1", "Skill01"},
    {"ActiveSkill_2", "Skill02"},
    {"ActiveSkill_3", "Skill03"},
    {"FinishSKill", "FinishSkill01"},
    {"UltimateSkill", "UltimateSkill"},
    {"EscapeSkill", "EscapeSkill"},
    {"MaxModeSkill", "MaxModeSkill"},
};

// The slots have been checked when the fighter's rows were made.
const char* StateOfSkill(const Json& definition)
{
    if (!definition.contains("slot"))
        return "LinkedAttack";
    const std::string slot = definition["slot"];
    return std::ranges::find(StatesOfSlots, slot, [](const auto& entry) { return entry.first; })->second;
}

std::string ReferToSkill(const std::string& name)
{
    return fmt::format("#{}/{}", SkillSetName, name);
}

// The "children" of the component become the object's.
Json ObjectWith(const std::string& name, Json component)
{
    Json object = {{"name", name}};
    if (component.contains("children")) {
        object["children"] = std::move(component["children"]);
        component.erase("children");
    }
    object["components"] = Json::array({std::move(component)});
    return object;
}

// Lays an effect over the pattern that it is "like". A pattern may be like an earlier one.
Json WithEffectPattern(const Json& own, const Json& patterns, const std::string& origin)
{
    if (!own.contains("like"))
        return own;
    const std::string name = own["like"];
    if (!patterns.contains(name))
        throw ContentError(origin, fmt::format("the effect pattern {} is not found", name));
    Json merged = patterns[name];
    merged.merge_patch(own);
    merged.erase("like");
    return merged;
}

Json ReadEffectPatterns(const Draft& draft)
{
    const Json common = draft.ReadJsonFile(EffectPatternsFile);
    Json patterns = Json::object();
    for (const auto& [name, pattern] : common.at("effectPatterns").items())
        patterns[name] = WithEffectPattern(pattern, patterns, EffectPatternsFile);
    return patterns;
}

// Stretches a hit volume from the body, or from where it says, to its "reach".
void TurnReachIntoBox(Json& effect)
{
    const double start = effect.value("from", BlowStart);
    const double reach = effect["reach"];
    effect.at("m_boxSize").at(2) = reach - start;
    effect.at("m_localOffset").at(2) = (reach + start) / 2;
    effect.erase("from");
    effect.erase("reach");
}

// Makes the move of a list of frames, each with the way forward since the one before.
Json MakeSteps(const Json& steps)
{
    Json keys = Json::array();
    for (const Json& step : steps)
        keys.push_back({{"fFrame", step.at(0)}, {"vPos", {0, 0, step.at(1)}}});
    return {{"type", "SkillMove"}, {"m_isMoveColliderActor", true}, {"m_sSkillMoveInfoList", std::move(keys)}};
}

// In effects that fighters share, "{fighter}" stands for the name of the one who has it.
Json WithNameOf(const Draft::Fighter& fighter, const Json& effect)
{
    constexpr std::string_view Mark = "{fighter}";
    std::string text = effect.dump();
    for (size_t at = text.find(Mark); at != std::string::npos; at = text.find(Mark, at))
        text.replace(at, Mark.size(), fighter.name);
    return Json::parse(text);
}

Json MakeEffectObjects(const Draft::Skill& skill, const Draft::Fighter& fighter, const Json& patterns)
{
    Json effects = skill.definition.value("effects", Json::array());
    for (const Json& effect : skill.definition.value("moreEffects", Json::array()))
        effects.push_back(effect);
    if (skill.definition.contains("steps"))
        effects.insert(effects.begin(), MakeSteps(skill.definition["steps"]));

    Json objects = Json::array();
    for (const Json& own : effects) {
        Json effect = WithNameOf(fighter, WithEffectPattern(own, patterns, skill.origin));
        if (effect.contains("reach"))
            TurnReachIntoBox(effect);
        const std::string type = effect.at("type");
        const std::string name = effect.value("name", fmt::format("{} {}", objects.size() + 1, type));
        effect.erase("name");
        objects.push_back(ObjectWith(name, std::move(effect)));

        // A counter knows a blow by its layer. The skill sets that of every hit but the one that links.
        if (type == "SkillEffectLinkedSkill")
            objects.back()["layer"] = "SkillImpactInfo";
    }
    return objects;
}

// Returns the cry with which the fighter performs a skill. Skills take turns with the cries of one kind.
Json MakeEffort(const Draft::Skill& skill, const Draft::Fighter& fighter, const Json& effects)
{
    const std::string cry = skill.definition["effort"];
    const auto count = fighter.cryCounts.find(cry);
    if (count == fighter.cryCounts.end())
        throw ContentError(skill.origin, fmt::format("{} has no cry {}", fighter.name, cry));
    double first = skill.definition.at("frames");
    for (const Json& effect : effects)
        first = std::min(first, effect.at("components").at(0).value("m_fStartFrame", first));
    return {{"type", "SkillEffectSound"},
            {"m_clip", "@" + VoicePath(fighter.name, cry, 1 + skill.index % count->second)},
            {"m_fStartFrame", std::max(first - EffortLead, 0.0)}};
}

// Returns the fields that lead from a skill to those that follow it.
Json MakeLinks(const Draft::Skill& skill, const Draft::Fighter& fighter)
{
    const Json& definition = skill.definition;
    if (definition.contains("derived"))
        return {{"m_derivedSkill01", ReferToSkill(definition["derived"])}};
    if (definition.contains("charge")) {
        Json steps = Json::array();
        for (const Json& step : definition["charge"])
            steps.push_back({{"m_chargeTime", step.at(0)}, {"m_skill", ReferToSkill(step.at(1))}});
        return {{"m_isCharging", true}, {"m_chargingSkills", std::move(steps)}};
    }
    for (const Draft::Skill& follower : fighter.skills)
        if (follower.definition.value("follows", "") == skill.name)
            return {{"m_linkedSkill", ReferToSkill(follower.name)}};
    return Json::object();
}

Json MakeSkillObject(const Draft::Skill& skill, const Draft::Fighter& fighter, const Json& patterns)
{
    const Json& definition = skill.definition;
    const float frames = definition.at("frames");
    const float free = definition.at("free");
    const Json action = {{"m_endFrame", definition.value("next", frames)},
                         {"m_preInputStartFrame", std::max(free - InputBufferFrames, 0.0f)},
                         {"m_preInputEndFrame", frames}};
    Json component = {{"type", "Skill"},
                      {"m_tableIndexString", skill.name},
                      {"m_animationState", StateOfSkill(definition)},
                      {"m_animationClip", "@" + Figures::SkillClipPath(skill.name)},
                      {"m_skillActions", Json::array({action})},
                      {"m_extraAnimFrame", free}};
    component.update(MakeLinks(skill, fighter));
    component.update(definition.value("skill", Json::object()));

    Json object = ObjectWith(skill.name, std::move(component));
    Json effects = MakeEffectObjects(skill, fighter, patterns);
    if (definition.contains("effort") && !fighter.cryCounts.empty())
        effects.push_back(ObjectWith("Effort", MakeEffort(skill, fighter, effects)));
    object["children"] = std::move(effects);
    return object;
}

// Adds a figure that can be animated, and returns the model preset that shows it.
Json AddModel(Draft& draft, const std::string& figure, const std::string& origin)
{
    const Json animator = {{"type", "Animator"}, {"controller", "@" + FighterController}};
    const Json source = {{"type", "AudioSource"}};
    const Json fall = {{"type", "PlaySound"},
                       {"m_audioClip", "@" + FallSound},
                       {"m_playOnAwake", false},
                       {"m_audioSource", "#"},
                       {"m_stopOnDisable", true}};
    const std::string figurePath = Figures::FigurePath(figure);
    const std::string path = figurePath + "Animated";
    draft.AddAsset(path, {{"like", "@" + figurePath}, {"components", Json::array({animator, source, fall})}}, origin);
    return {{"m_mesh", "@" + path}, {"m_matList", Figures::OwnPaints(figure)}};
}

// Duels and pets ask for controllers of their own, which here are the same as the plain one.
void AddControllerCopies(Draft& draft)
{
    const Draft::Asset* plain = draft.FindAsset(FighterController);
    if (!plain)
        throw ContentError("templates/" + FighterController + ".json", "the file is missing");
    for (const char* name : {"VYRCharacterControllerManually", "VYRPetController"})
        draft.AddAsset(fmt::format("Prefabs/Controller/{}", name), plain->json, plain->origin);
}

// Returns the clips of the common template, with the fighter's own in place of those that follow their pace.
Json AnimationsOf(const Draft& draft, const Draft::Fighter& fighter)
{
    const Json& components = draft.FindAsset(BaseFighterTemplate)->json.at("components");
    const auto controller = std::ranges::find(components, "CharacterAnimationController",
                                              [](const Json& each) { return each.at("type").get<std::string>(); });
    Json animations = controller->at("m_animationsMechanim");
    for (Json& animation : animations)
        if (const std::string own = Figures::OwnClipPath(fighter.name, animation.at("name")); draft.FindAsset(own))
            animation["clip"] = "@" + own;
    return animations;
}

void AddBattleTemplate(Draft& draft, const Draft::Fighter& fighter, const Json& patterns)
{
    const Json presets = Json::array({AddModel(draft, fighter.name, fighter.origin),
                                      AddModel(draft, Figures::RivalOf(fighter).name, fighter.origin)});
    const std::string looksPath = fighter.TemplatePath() + "Looks";
    draft.AddAsset(looksPath, ObjectWith("Looks", {{"type", "ModelPreset"}, {"m_presets", presets}}), fighter.origin);

    Json skillSet = {{"name", SkillSetName}};
    for (const Draft::Skill& skill : fighter.skills)
        AtPlace(skill.origin, [&] { skillSet["children"].push_back(MakeSkillObject(skill, fighter, patterns)); });

    Json character = {{"type", "Character"}, {"m_modelPreset", "@" + looksPath}};
    character.update(fighter.definition.value("character", Json::object()));
    Json root = ObjectWith(fighter.name, std::move(character));
    root["like"] = "@" + BaseFighterTemplate;
    root["components"].push_back(
        {{"type", "CharacterAnimationController"}, {"m_animationsMechanim", AnimationsOf(draft, fighter)}});
    root["children"].push_back(std::move(skillSet));
    draft.AddAsset(fighter.TemplatePath(), std::move(root), fighter.origin);
}
} // namespace

void AddBattleTemplates(Draft& draft)
{
    AddControllerCopies(draft);
    Json patterns;
    AtPlace(EffectPatternsFile, [&] { patterns = ReadEffectPatterns(draft); });
    for (const Draft::Fighter& fighter : draft.fighters)
        AtPlace(fighter.origin, [&] { AddBattleTemplate(draft, fighter, patterns); });
}
} // namespace builder
