#pragma once
#include "battle/Fwd.h"

// Shows an actor's body mirrored, with the textures that suit the side it faces. The bones are mirrored too, and the
// hit capsule follows them. So a fighter's snapshot says whether its body is mirrored.
class ActorMirror {
public:
    explicit ActorMirror(Actor& actor) : m_actor(actor) {}

    // Copies the body's skinned meshes as they are now. Until then, the body can't be mirrored.
    void CreateInvertedMesh();

    void ChangeToInvertedMesh();
    void ChangeToOriginMesh();

    // Mirrors the body when `dir` is `mirroredDir`, and shows it unmirrored when `dir` is the other side. Returns false
    // for a `dir` that is neither left nor right, which changes nothing.
    bool Face(Movement_Direction dir, Movement_Direction mirroredDir);

    // Takes the TextureInverters below the actor. Those it had stay when there are none.
    void InitTextureInverter();

    // Gives each renderer that has a TextureInverter its texture for `dir`. Only left and right change anything.
    void ApplyTextureInverter(Movement_Direction dir);

    // Takes the textures that SetInverseMaterial shows. Null changes nothing.
    void InitializeInverseTextureVariation(SceneObject* holder);

    // Gives all renderers the same texture for `dir`. Only left and right change anything.
    void SetInverseMaterial(Movement_Direction dir);

    // Gives the renderers their own meshes back, and destroys the copies.
    void ReleaseMeshes();

    void ReleaseTextures() { m_textureInverterList.clear(); }

private:
    void ShowMeshes(std::span<const Ref<Mesh>> meshes);

    Actor& m_actor;

    // CreateInvertedMesh has run.
    bool m_canMirror = false;

    // An entry of each list belongs to the renderer in the same place.
    std::vector<Ref<Renderer>> m_meshRenderers;
    std::vector<Ref<Mesh>> m_meshes;
    std::vector<Ref<Mesh>> m_invertedMeshes;

    std::vector<Ref<TextureInverter>> m_textureInverterList;
    Ref<TextureVariation> m_inverseTextureVariation;
};
