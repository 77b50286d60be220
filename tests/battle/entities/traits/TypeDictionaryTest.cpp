#include "battle/entities/traits/Traits.h"

#include <gtest/gtest.h>

namespace {
struct PlainTrait : IOnDamageHitColor, IZoomCamera {
    void HitColor(Actor*) override {}

    void ZoomCamera(SkillImpactInfo*) override {}
};

struct DerivedTrait : PlainTrait {};
} // namespace

TEST(TypeDictionary, FindsTraitsByInterfaceAndBaseClassInTheOrderOfAdding)
{
    Ombrine::Trait::TypeDictionary traits;
    DerivedTrait* derived = traits.Add<DerivedTrait>();
    PlainTrait* plain = traits.Add<PlainTrait>();
    std::vector<IZoomCamera*> found;
    for (IZoomCamera* trait : traits.WithInterface<IZoomCamera>())
        found.push_back(trait);
    EXPECT_EQ(found, (std::vector<IZoomCamera*>{derived, plain}));
    EXPECT_THROW(traits.Get<PlainTrait>(), std::logic_error);

    traits.RemoveByType<DerivedTrait>();
    EXPECT_FALSE(traits.Contains(derived));
    EXPECT_EQ(traits.Get<IOnDamageHitColor>(), plain);
    EXPECT_EQ(traits.GetOrDefault<DerivedTrait>(), nullptr);
    EXPECT_THROW(traits.Get<IShakeCamera>(), std::logic_error);
}
