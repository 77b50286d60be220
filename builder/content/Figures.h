#pragma once
#include "builder/content/Draft.h"
#include "builder/content/Pose.h"

namespace builder {
// Makes ordinary templates and clips of the figure and the poses in the folder "figures". All functions throw
// ContentError.
class Figures {
public:
    // The template of a fighter's figure: "Translate" > "shadow" and "Bip001" > the bones. It has no components at its
    // root, faces +z and stands in the pose "stance".
    static std::string FigurePath(const std::string& fighter);

    // A clip of figures/Clips.json, such as "Idle_Battle". All figures share all clips.
    static std::string ClipPath(const std::string& clip);

    // A fighter's own copy of a clip that has a "stride".
    static std::string OwnClipPath(const std::string& fighter, const std::string& clip);

    // The clip of a skill, by the skill's name.
    static std::string SkillClipPath(const std::string& skill);

    // The fighter's own paints, for the model preset that shows the figure. What the fighter takes into a hand wears
    // them too, where a renderer's object is named after the paint.
    static Json OwnPaints(const std::string& fighter);

    // The same figure in the fighter's "rivalColour", for a fight against the same fighter. It has no skills.
    static Draft::Fighter RivalOf(const Draft::Fighter& fighter);

    explicit Figures(const Draft& draft);

    // Reads a pose's name, or a list of a frame, a pose's name and optionally the members to change in it.
    Pose PoseOf(const Json& key, const std::string& origin) const;

    Json MakeFigure(const Draft::Fighter& fighter, const Pose& pose) const;

    // Makes the "keys" of a clip from its members "frames", "poses", "even" and "steps".
    Json MakeKeys(const Json& clip, const std::string& origin) const;

private:
    // A ball on a bone that must not sink into the ground.
    struct Contact {
        Vec3 center;
        float radius = 0;
    };

    struct Bone {
        // Such as "Thigh", and "Bip001 L Thigh".
        std::string kind;
        std::string name;

        // -1 on the left, 1 on the right and 0 in the middle.
        int32_t side = 0;

        // The index of the parent, which comes earlier; -1 for the pelvis.
        int32_t parent = -1;

        Vec3 offset;
        std::vector<Contact> contacts;
        Json shapes;
    };

    struct Moment {
        float frame = 0;
        Pose pose;
    };

    void ReadBone(const Json& json, int32_t parent, int32_t side);
    std::vector<Moment> MomentsOf(const Json& clip, const std::string& origin) const;
    static void LiftSteps(std::vector<Moment>& moments, const Json& steps);

    // Where the pelvis must be, below "Bip001", for the body to touch the ground or to hang at the pose's height.
    Vec3 PelvisPosition(const Pose& pose) const;

    Json MakeBone(int32_t index, const Draft::Fighter& fighter, const Pose& pose) const;

    std::vector<Bone> m_bones;
    Json m_poses;
};
} // namespace builder
