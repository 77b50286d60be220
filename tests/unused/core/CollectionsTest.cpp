
/*
 * Runs the collection helpers on small containers, on endless ranges and on null pointers in place
 * of a collection. Some sources are changed during or between walks, which shows when elements are
 * read and when a length is fixed.
 */
#include "unused/core/Exts.h"
#include "unused/core/IteratorExts.h"
#include "unused/core/MiniQuery.h"

#include <list>
#include <map>

#include <gtest/gtest.h>

namespace {
// The virtual destructor makes the type polymorphic, which a checked cast down to Duck needs.
struct Animal {
    virtual ~Animal() = default;
};

struct Swimmer {};

struct Bird : Animal {};

struct Duck : Bird, Swimmer {};

std::vector<int32_t> Walked(auto&& range)
{
    return ListExts::ConvertList(range, [](int32_t each) { return each; });
}
} // namespace

TEST(IteratorExts, FollowsAListThatChanges)
{
    std::vector<int32_t> list{1, 2};
    std::vector<int32_t> seen;
    for (int32_t each : IteratorExts::Iter(list)) {
        // The insert may move the vector's storage, yet the walk goes on to 2 and 3. The clear
        // then ends it, but each is a copy, so 3 is still recorded.
        if (each == 1)
            list.insert(list.end(), {3, 4, 5});
        if (each == 3)
            list.clear();
        seen.push_back(each);
    }
    EXPECT_EQ(seen, (std::vector{1, 2, 3}));
    const std::vector<int32_t>* missing = nullptr;
    EXPECT_FALSE(IteratorExts::Iter(missing).MoveNext());
}

TEST(IteratorExts, CastsItsElements)
{
    Duck duck;
    Bird bird;
    const std::vector<Animal*> animals{&duck, nullptr, &bird};
    auto ducks = IteratorExts::Iter<Duck*>(animals).begin();
    // A null element passes the cast as null. The Bird is no Duck, and throws only when the walk
    // reaches it.
    EXPECT_EQ(*ducks, &duck);
    EXPECT_EQ(*++ducks, nullptr);
    EXPECT_THROW(*++ducks, std::bad_cast);
}

TEST(MiniQuery, SelectsOnlyWhileItIsWalked)
{
    std::vector<int32_t> list{1, 2, 3};
    // Select itself calls nothing, so the size is still 3 after it. The zeros added during the
    // walk are not visited, and after the clear the walk still tries to read an element and
    // throws.
    auto doubled = MiniQuery::Select(list, [&](int32_t each) {
        list.push_back(0);
        return each * 2;
    });
    EXPECT_EQ(list.size(), 3u);
    EXPECT_EQ(Walked(doubled), (std::vector{2, 4, 6}));
    list.clear();
    EXPECT_THROW(Walked(doubled), std::out_of_range);
    EXPECT_EQ(Walked(MiniQuery::Select(std::list{1, 2}, std::negate())), (std::vector{-1, -2}));
}

TEST(MiniQuery, AnswersForShortAndMissingSources)
{
    // The source is endless, so Take has to stop by its own count.
    EXPECT_EQ(Walked(MiniQuery::Take(std::views::iota(5), 2)), (std::vector{5, 6}));
    EXPECT_TRUE(Walked(MiniQuery::Take(std::views::iota(5), -1)).empty());
    const std::map<int32_t, int32_t> map{{1, 10}, {2, 20}};
    EXPECT_EQ(MiniQuery::FirstOrDefault(map).second, 10);
    EXPECT_EQ(MiniQuery::FirstOrDefault(map, [](const auto& entry) { return entry.first > 2; }).second, 0);
    const std::vector<int32_t>* missing = nullptr;
    EXPECT_EQ(MiniQuery::DefaultIfNull(missing, [](const auto* list) { return list->size(); }), 0u);
    EXPECT_TRUE(MiniQuery::EmptyIfNull(missing).empty());
    EXPECT_TRUE(Exts::IsNullOrEmpty(missing));
    EXPECT_FALSE(Exts::IsNullOrEmpty(&map));
}

TEST(DictionaryExts, CreatesAValueOnce)
{
    std::map<int32_t, int32_t> map;
    int32_t made = 0;
    // The counter makes a second creation visible: it would give 12 instead of 11.
    const auto create = [&](int32_t key) { return key + ++made; };
    EXPECT_EQ(DictionaryExts::GetOrAdd(map, 10, create), 11);
    EXPECT_EQ(DictionaryExts::GetOrAdd(map, 10, create), 11);
    EXPECT_EQ(made, 1);
}

TEST(TypeExts, ListsAClassAndAllItsBases)
{
    // The order is depth first: Bird's own base comes before Swimmer, the next direct base of
    // Duck.
    EXPECT_EQ(TypeExts::BaseTypes(typeid(Duck)),
              (std::vector{&typeid(Duck), &typeid(Bird), &typeid(Animal), &typeid(Swimmer)}));
}
