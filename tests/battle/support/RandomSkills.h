#pragma once
// Fighters whose skills do anything that a skill can do: effects of every registered kind, with authored fields drawn
// at random. A new effect joins by itself, as its fields are drawn by their types and names.
#include "battle/combat/projectiles/Projectile.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/fighter/Character.h"
#include "battle/entities/fighter/Pet.h"
#include "battle/skillfx/SkillEffectBase.h"
#include "battle/skillfx/actor/PetEffects.h"
#include "battle/skillfx/projectile/SkillEffectProjectile.h"
#include "core/ids/battle.h"
#include "core/ids/fighters.h"
#include "engine/assets/AssetReaders.h"
#include "engine/math/Random.h"
#include "engine/templates/Template.h"

#include <algorithm>
#include <span>

#include <fmt/format.h>
#include <nlohmann/json.hpp>

// The classes of all effects that a template can name, by name.
inline const std::vector<const ClassInfo*>& EffectClasses()
{
    static const std::vector<const ClassInfo*> classes = [] {
        std::vector<const ClassInfo*> found;
        for (const ClassInfo* type : ClassInfo::All()) {
            const auto isOfEffects = [](const Field& field) { return field.name == "IsIgnoreSkillEffectBase"; };
            if (type->create && std::ranges::any_of(type->fields, isOfEffects))
                found.push_back(type);
        }
        std::ranges::sort(found, {}, &ClassInfo::name);
        return found;
    }();
    return classes;
}

// Draws the authored fields of a component.
class RandomFields {
public:
    explicit RandomFields(Random& dice) : m_dice(dice) {}

    // References may point to `prop`, to its components, and to assets of the content.
    void Draw(Component& component, SceneObject* prop)
    {
        m_prop = prop;
        for (const Field& field : ClassInfo::Of(component).fields)
            if (Chance(70))
                Draw(static_cast<char*>(dynamic_cast<void*>(&component)) + field.offset, *field.type, field.name);
    }

    bool Chance(int32_t percent) { return m_dice.Range(0, 100) < percent; }

private:
    // The sensible values of numbers whose field has this word in its name. Of several entries the first counts.
    struct Range {
        std::string_view word;
        float least;
        float most;
    };

    static constexpr Range Ranges[] = {
        // The names of single fields.
        {"m_keepChargeTime", 0.1f, 0.5f},
        {"m_nRepeatCount", 1, 4},
        {"m_damageRatio", 0, 1},
        {"m_orderNumber", 1, 2},
        {"m_presetIndex", -1.9f, 2}, // -1 is the first body
        {"m_blendingPercent", -1, 100},
        {"m_approchingSpeed", 1, 9},
        {"m_projectileSpeed", 2, 12},
        {"m_moveTime", 0, 1},

        // Whole families.
        {"Frame", -1, 40},
        {"frame", 0, 40},
        {"Count", 0, 3},
        {"Time", 0, 0.4f},
        {"time", 0, 0.4f},
        {"Duration", 0, 0.4f},
        {"duration", 0, 0.4f},
        {"Interval", 0.02f, 0.2f},
        {"Delay", 0, 0.2f},
        {"delay", 0, 0.2f},
        {"Rotation", -180, 180},
        {"rotation", -180, 180},
        {"Size", 0.4f, 2.5f},
        {"size", 0.4f, 2.5f},
        {"cale", 0.5f, 1.6f},
        {"adius", 0.3f, 3},
        {"orce", -8, 8},
        {"FOV", -8, 8},
        {"olume", 0, 1},
        {"Pitch", 0.5f, 1.5f},
        {"", -1.5f, 2},
    };

    // The fields that stay as they are.
    static constexpr std::string_view Kept[] = {
        // Authors use these to leave an effect out.
        "IsIgnoreSkillEffectBase",

        // Without its own layers a volume gets those that it can hit.
        "m_targetLayer",

        // These name entries of other files.
        "m_resourcePath",
        "m_messageString",
        "m_specialSoundType",
        "m_paramName",
        "m_shaderName",
        "m_parentTag",
    };

    static const Range& RangeOf(std::string_view name)
    {
        return *std::ranges::find_if(Ranges, [&](const Range& each) { return name.find(each.word) != name.npos; });
    }

    float Number(std::string_view name)
    {
        const Range& range = RangeOf(name);
        return m_dice.Range(range.least, range.most);
    }

    void Draw(void* value, const TypeInfo& type, std::string_view name)
    {
        using enum TypeInfo::Kind;
        if (std::ranges::count(Kept, name))
            return;
        switch (type.kind) {
        case Bool: *static_cast<bool*>(value) = Chance(50); return;
        case Int32: *static_cast<int32_t*>(value) = WholeNumber(type, name); return;
        case Float: *static_cast<float*>(value) = Number(name); return;
        case String: *static_cast<std::string*>(value) = NodeName(name); return;
        case TypeInfo::Kind::Ref: return Refer(value, type, name);
        case Struct:
            for (const Field& field : type.fields())
                Draw(static_cast<char*>(value) + field.offset, *field.type, IsVector(type) ? name : field.name);
            return;
        case List: return DrawList(value, type, name);
        default: return;
        }
    }

    static bool IsVector(const TypeInfo& type) { return *type.name == typeid(Vec2) || *type.name == typeid(Vec3); }

    int32_t WholeNumber(const TypeInfo& type, std::string_view name)
    {
        if (!type.names || type.names().empty())
            return static_cast<int32_t>(Number(name));
        const std::span<const EnumName> names = type.names();

        // Fighters have clips for few of the many states.
        if (names.size() > 100) {
            using enum ids::Ombrine_AnimationState;
            static constexpr AnimationState played[] = {Idle_Battle, Attack, Run, KnockDown, Stun, Roll, Guard};
            return static_cast<int32_t>(played[m_dice.Range(0, int32_t{std::size(played)})]);
        }
        return names[m_dice.Range(0, static_cast<int32_t>(names.size()))].value;
    }

    std::string NodeName(std::string_view field)
    {
        static constexpr const char* names[] = {"root", "meshroot", "Bip001 Head", "Bip001 Spine", "nowhere"};

        // Nobody switches off a whole fighter.
        const bool isSwitched = field == "m_targetNodeName";
        return names[m_dice.Range(isSwitched ? 1 : 0, int32_t{std::size(names)})];
    }

    // The elements of a list of keys stand in the order of their frames.
    void DrawList(void* list, const TypeInfo& type, std::string_view name)
    {
        type.resize(list, m_dice.Range(1, 4));
        const TypeInfo& element = *type.element();
        float frame = 0;
        for (size_t i = 0; i < type.count(list); ++i) {
            Draw(type.at(list, i), element, name);
            if (element.kind != TypeInfo::Kind::Struct)
                continue;
            for (const Field& field : element.fields())
                if (field.type->kind == TypeInfo::Kind::Float && (field.name == "fFrame" || field.name == "frame"))
                    *reinterpret_cast<float*>(static_cast<char*>(type.at(list, i)) + field.offset) = frame +=
                        m_dice.Range(0.0f, 12.0f);
        }
    }

    void Refer(void* reference, const TypeInfo& type, std::string_view name)
    {
        static constexpr std::string_view assets[] = {
            "Prefabs/Effect/Skill/Surge",     "Prefabs/Effect/Skill/HeavyHit",     "Prefabs/Effect/Skill/Burst",
            "Prefabs/Character/Clips/Attack", "Prefabs/Character/Clips/KnockDown", "Prefabs/Effect/Shapes/Core",
        };

        // Only a launch can make something of a projectile, and nothing else of a launch.
        if (name.find("rojectileTemplate") != name.npos || name == "m_SkillAdditionImpact")
            return;
        for (Component* part : m_prop->Components())
            if (type.assign(reference, part))
                return;
        if (type.assign(reference, m_prop->transform))
            return;
        const int32_t first = m_dice.Range(0, int32_t{std::size(assets)});
        for (size_t i = 0; i < std::size(assets); ++i) {
            Object* asset = engine::internal::FindAsset(assets[(first + i) % std::size(assets)], type);
            if (asset && type.assign(reference, asset))
                return;
        }
    }

    Random& m_dice;
    SceneObject* m_prop = nullptr;
};

// Gives a fighter random skills, and sometimes a pet. Call it before the skills are set up.
class RandomSkills {
public:
    // Two fighters need two names, as the pools of their projectiles go by name.
    RandomSkills(int32_t seed, std::string name) : m_name(std::move(name)) { m_dice.Seed(seed); }

    void GiveTo(Character& fighter)
    {
        for (int32_t i = 0; i < 2; ++i)
            m_projectiles.push_back(MakeProjectile(fmt::format("{} ball {}", m_name, i)));
        if (m_fields.Chance(40))
            fighter.m_defaultPet = MakePet(fighter);
        for (Skill* skill : fighter.object->FindAllBelow<Skill>(Which::All)) {
            DrawRules(*skill);
            if (m_fields.Chance(40))
                AddFollowUp(*skill);
            AddEffects(*skill, m_dice.Range(0, 4));
        }
    }

private:
    static SceneObject* ReadTree(std::string_view name, const Json& tree)
    {
        std::vector<std::string> problems;
        SceneObject* object = Template::Read(tree, name, &problems);
        if (!problems.empty())
            throw std::runtime_error(fmt::format("{}: {}", name, problems.front()));
        return object;
    }

    void DrawRules(Skill& skill)
    {
        for (bool* rule : {&skill.m_bHideHitDelay, &skill.m_isApplyAnimationTransform, &skill.m_isIgnoreCollision,
                           &skill.m_bInvincible, &skill.m_offMovement, &skill.m_ignoreDominantSkillCancel})
            if (m_fields.Chance(15))
                *rule = !*rule;
        if (m_fields.Chance(10)) {
            skill.m_isLoop = true;
            skill.m_loopType = static_cast<SkillLoopType>(m_dice.Range(0, 3));
            skill.m_loopValue = static_cast<float>(m_dice.Range(1, 3));
        }
        if (m_fields.Chance(15))
            for (Skill::Action& action : skill.m_skillActions)
                action.m_animationSpeed = m_dice.Range(0.6f, 1.8f);
    }

    // Lets a copy of the skill follow: by a link, by another press of the button, or by letting go of it.
    void AddFollowUp(Skill& skill)
    {
        if (skill.m_linkedSkill || skill.m_derivedSkill01 || skill.m_isCharging)
            return;
        const auto copySkill = [&] {
            Skill* copy = Instantiate(skill.object, skill.transform->Parent())->Get<Skill>();
            copy->m_animationState = AnimationState::LinkedAttack;
            AddEffects(*copy, 2);
            return copy;
        };
        const int32_t kind = m_dice.Range(0, 4);
        if (kind == 0) {
            skill.m_derivedSkill01 = copySkill();
            AddEffect(skill, "SkillEffectInputKeyLinkedSkill");
        } else if (kind == 1) {
            skill.m_isCharging = true;
            skill.m_chargingSkills = {{0, copySkill()}, {0.2f, copySkill()}};
            skill.m_keepChargeTime = 0.3f;
            AddEffect(skill, "SkillEffectInputKeyHoldLinkedSkill");
        } else {
            skill.m_linkedSkill = copySkill();
            AddEffect(skill, "SkillEffectLinkedSkill");
        }
    }

    void AddEffects(Skill& skill, int32_t count)
    {
        const std::vector<const ClassInfo*>& classes = EffectClasses();
        while (count-- > 0)
            AddEffect(skill, classes[m_dice.Range(0, static_cast<int32_t>(classes.size()))]->name);
    }

    void AddEffect(Skill& skill, std::string_view type)
    {
        // A shot of its own lies below the effect that shows it, and may lie below others.
        const bool hasShot = type == "SkillEffectVisual" || m_fields.Chance(5);
        Json tree = {
            {"components", Json::array({{{"type", type}}})},
            {"children",
             Json::array({{{"name", "Prop"}, {"components", {{{"type", "Renderer"}}, {{"type", "AudioSource"}}}}}})}};
        if (type == "SkillEffectProjectileReflection")
            tree["components"].push_back({{"type", "SkillEffectFireProjectile"}});
        if (hasShot)
            tree["children"].push_back({{"name", "Shot"}, {"components", {{{"type", "AnimationCamera"}}}}});
        SceneObject* object = ReadTree(type, tree);
        SceneObject* prop = object->transform->Find("Prop")->object;
        for (Component* component : object->Components())
            DrawEffect(dynamic_cast<SkillEffectBase&>(*component), prop);
        if (hasShot)
            m_fields.Draw(*object->transform->Find("Shot")->object->Components().front(), prop);
        Instantiate(object, skill.transform);
        Destroy(object);
    }

    void DrawEffect(SkillEffectBase& effect, SceneObject* prop)
    {
        m_fields.Draw(effect, prop);
        effect.m_fStartFrame = static_cast<float>(m_fields.Chance(20) ? -1 : m_dice.Range(0, 16));
        effect.m_fEndFrame = m_fields.Chance(20) ? -1 : effect.m_fStartFrame + static_cast<float>(m_dice.Range(2, 20));
        if (auto* launch = dynamic_cast<SkillEffectProjectile*>(&effect))
            launch->m_projectileTemplate = m_projectiles[m_dice.Range(0, static_cast<int32_t>(m_projectiles.size()))];
        if (auto* call = dynamic_cast<SkillEffectPetSkillCast*>(&effect))
            call->m_petSkillString = PetSkill;
    }

    SceneObject* MakeProjectile(const std::string& name)
    {
        static constexpr const char* flights[] = {"ProjectileMovement", "ThrowMovement"};
        SceneObject* ball =
            ReadTree(name, {{"like", "@Prefabs/Character/Common/Missile"},
                            {"components", {{{"type", "Projectile"}}, {{"type", flights[m_dice.Range(0, 2)]}}}}});
        Projectile& projectile = *ball->Get<Projectile>().Get();
        m_fields.Draw(projectile, ball);

        // Only with this does a landing have a delay.
        if (m_fields.Chance(50))
            m_fields.Draw(*ball->Add<SkillEffectEvent>().Get(), ball);
        projectile.m_durationTime = m_dice.Range(0.2f, 1.5f);
        return ball;
    }

    SceneObject* MakePet(const Character& master)
    {
        Json clips = Json::array();
        for (const char* clip : {"Idle_Battle", "Idle", "Run", "Attack"})
            clips.push_back({{"name", clip}, {"clip", fmt::format("@Prefabs/Character/Clips/{}", clip)}});
        const Json skill = {{"type", "Skill"},
                            {"m_tableIndexString", PetSkill},
                            {"m_animationState", "Skill01"},
                            {"m_animationTime", 0.5}};
        SceneObject* pet = ReadTree(
            "Pet", {{"components",
                     {{{"type", "Pet"}, {"m_meshRoot", "#meshroot"}},
                      {{"type", "PetAnimationController"}, {"m_animationsMechanim", clips}}}},
                    {"children",
                     {{{"name", "meshroot"}},
                      {{"name", "Skills_C"}, {"children", {{{"name", PetSkill}, {"components", {skill}}}}}}}}});
        pet->Get<Pet>()->m_modelPreset = master.m_modelPreset;
        AddEffects(*pet->FindBelow<Skill>(Which::All).Get(), 3);
        return pet;
    }

    static constexpr const char* PetSkill = "PetTrick";

    std::string m_name;
    Random m_dice;
    RandomFields m_fields{m_dice};
    std::vector<SceneObject*> m_projectiles;
};
