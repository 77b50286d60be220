#pragma once
#include "battle/Fwd.h"
#include "engine/scene/Component.h"

// Times the flash of an actor's rim light after a hit. It lies on the actor's object, and unlike a routine needs no
// memory for each hit.
class RimFlash : public Component {
public:
    // A flash during another one lengthens it.
    void Flash(Actor& actor);

    void OnFrame() override;

private:
    // Is set while the flash lasts.
    Ref<Actor> m_flashing;

    double m_endTime = 0;
};
