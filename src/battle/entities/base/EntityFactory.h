#pragma once
#include "battle/Fwd.h"

#include <string>

// Makes an entity from a template that has been loaded.
class EntityFactory {
public:
    virtual ~EntityFactory() = default;
    virtual BaseEntity* CreateEntity(std::string_view name) = 0;
};

// Makes fighters, which an initializer then assembles.
class CharacterFactory : public EntityFactory {
public:
    // `name` is the template's full path. Returns a Character, or null when there is no such template.
    BaseEntity* CreateEntity(std::string_view name) override;

    // Nothing calls this yet.
    static std::string GetCharacterName(std::string_view name, Character_OptimizeType type);
};

// Makes and initialises battle cameras.
class CameraFactory : public EntityFactory {
public:
    // Returns a GameCameraBase. Throws std::runtime_error when the template or its camera is missing.
    BaseEntity* CreateEntity(std::string_view name) override;
};
