#pragma once
#include "battle/combat/movement/CharacterMoveController.h"

// Moves an entity along the stage's curved path. Only translations move it; velocities have no effect. No template has
// this component yet.
class PathMoveController : public CharacterMoveController {
public:
    void Translate() override {}

    // Goes to the nearest place on the path, at the given height.
    void SetPosition(Vec3 position) override;

    // Looks along the path for RotationRight, and against it for any other rotation.
    void SetRotation(Quat rotation) override;

    void AddTranslate(Vec3 translation) override { MoveByPath(translation); }

    // The signed way along the path.
    float Distance(const Movement* other) const override;

    Vec3 right() const override { return PathDir(); }

    Vec3 left() const override { return -PathDir(); }

    // The path's direction just ahead. It is zero at the path's end, and without a path.
    Vec3 PathDir() const;

    void MoveByPath(Vec3 translation);

    // Is added to the local position after each move.
    Vec3 offsetLocal;

    // How far along the path the entity stands.
    float movedLength = 0;

    float appointPostion = 0;

    FIELDS_OF(PathMoveController, CharacterMoveController)
};
