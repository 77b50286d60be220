/*
 * Fills an object with old data, releases its members as a pool would, and creates them again.
 */
#include "engine/scene/SceneObject.h"
#include "unused/core/ReflectionUtils.h"

#include <gtest/gtest.h>

namespace {
struct PooledDetail {
    std::string text;
    FIELDS(PooledDetail, text)
};

struct PooledRequest {
    int32_t sequence = 0;
    std::vector<int32_t> list;
    std::optional<PooledDetail> detail;
    std::array<PooledDetail, 1> slots;
    Ref<SceneObject> sender;
    FIELDS(PooledRequest, sequence, list, detail, slots, sender)
};
} // namespace

TEST(ReflectionUtils, APooledObjectKeepsOnlyItsNumbers)
{
    PooledRequest request{7, {1, 2, 3}, PooledDetail{"old"}, {{{"old"}}}, SceneObject::Create("sender")};
    Misc::ReflectionUtils::ReleaseMembersReference(request);
    // The sequence stays 7, while the list, the optional, the reference and even the text inside
    // the array element are emptied. CreateMembers then gives the optional a value again.
    EXPECT_EQ(Difference(request, PooledRequest{7, {}, {}, {}, {}}), "");
    Misc::ReflectionUtils::CreateMembers(request);
    EXPECT_TRUE(request.detail);
}
