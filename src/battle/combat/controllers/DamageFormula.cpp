#include "battle/combat/controllers/DamageFormula.h"

namespace DamageFormula {
Fixed64 Damage(const Hit& hit)
{
    return Fixed64::Round(ScaleDamage(AttackBehindDefence(hit), hit));
}

Fixed64 AttackBehindDefence(const Hit& hit)
{
    const Fixed64 value = hit.attack * hit.share * hit.skillRatio * hit.criticalRatio;
    return value <= 0 ? Fixed64::Zero : Fixed64::Round(value * (1 - hit.defenceShare));
}

Fixed64 ScaleDamage(Fixed64 damage, const Hit& hit)
{
    return damage * hit.comboRatio * hit.maxModeRatio;
}

Fixed64 DefenceShare(Fixed64 defence, Fixed64 optimum)
{
    const Fixed64 share = DivideOr(Fixed64(0.95f) * defence, defence + optimum, 0);
    return share <= 0 ? Fixed64::Zero : Fixed64::Round(share * 1000) * Fixed64(0.001f);
}
} // namespace DamageFormula
