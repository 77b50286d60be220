#include "modes/duel/Controller_Multi_Duel.h"

#include "core/diagnostics/NotBuilt.h"

void Controller_Multi_Duel::KeepEndFrame()
{
    return NotBuilt("Controller_Multi_Duel::KeepEndFrame");
}

void Controller_Multi_Duel::RoundEnd(std::string_view, std::string_view, c2s::eROUND_END_REASON)
{
    return NotBuilt("Controller_Multi_Duel::RoundEnd");
}
