#include "engine/base/Fields.h"
#include "engine/scene/Component.h"
#include "tests/CpuStopwatch.h"

#include <fmt/ranges.h>
#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

namespace {
enum class Grade : int32_t { None, Silver = 3, BrightGold };
NAMES(Grade, None, Silver, BrightGold)

// Exact money, in hundredths.
struct Money {
    int64_t hundredths = 0;

    static std::optional<Money> Parse(std::string_view text)
    {
        const size_t point = text.find('.');
        if (text.empty() || text.find_first_not_of("0123456789.") != text.npos)
            return {};
        Money money{std::atoll(std::string(text.substr(0, point)).c_str()) * 100};
        if (point != text.npos)
            money.hundredths += std::atoll(std::string(text.substr(point + 1)).c_str());
        return money;
    }

    std::string ToString() const { return fmt::format("{}.{:02}", hundredths / 100, hundredths % 100); }
};

struct Place {
    int32_t x = 7, y = 8;
    FIELDS(Place, (1, x), (2, y))
};

struct Curve {
    std::vector<Place> keys;
    FIELDS(Curve, (1, keys))
};

struct Row {
    bool isNew = false;
    int32_t count = 5;
    int64_t asset_id = 6;
    float ratio = 0.5f;
    double exact = 0.25;
    std::string name = "old";
    Grade grade = Grade::Silver;
    Money price{99};
    std::vector<int32_t> list{1, 2};
    std::array<int32_t, 2> pair{3, 4};
    std::optional<int32_t> maybe = 9;
    Place place;
    std::vector<Place> places;
    Curve curve;
    int32_t type = 0, Type_ = 0;
    FIELDS(Row, (1, isNew), (2, count), (3, asset_id), (4, ratio), (5, exact), (6, name), (7, grade), (8, price),
           (9, list), (10, pair), (11, maybe), (12, place), (13, places), (14, curve), (200, type), (15, Type_))
};

// The members in which it differs from a new one.
Json Changes(const Row& row)
{
    const Json before = WriteJson(Row()), after = WriteJson(row);
    Json changes = Json::object();
    for (const auto& [name, value] : before.items())
        if (!after.contains(name))
            changes[name] = nullptr;
        else if (after[name] != value)
            changes[name] = after[name];
    return changes;
}
} // namespace

TEST(Fields, JsonStoresWhatFits)
{
    struct Case {
        const char *json, *changes, *problem;
    };

    const Case cases[] = {
        {R"({"isNew": true, "count": -3, "name": "a"})", R"({"isNew":true,"count":-3,"name":"a"})", ""},
        {R"({"COUNT": 1, "assetId": 2, "is_new": 1})", R"({"isNew":true,"count":1,"asset_id":2})", ""},
        {R"({"Type": 1, "type": 2})", R"({"type":2,"Type_":1})", ""},
        {R"({"TYPE": 1, "Type": 2, "assetID": 3})", R"({"asset_id":3,"type":1,"Type_":2})", ""},
        {R"({"isNew": "1", "count": "12", "asset_id": "9007199254740993", "ratio": "0.1", "exact": "1e2"})",
         R"({"isNew":true,"count":12,"asset_id":9007199254740993,"ratio":0.1,"exact":100.0})", ""},
        {R"({"count": 3.0, "asset_id": 1e3, "name": 12})", R"({"count":3,"asset_id":1000,"name":"12"})", ""},
        {R"({"isNew": 2})", "{}", "isNew: a number that it can't hold"},
        {R"({"count": 3.5})", "{}", "count: a number where a whole number belongs"},
        {R"({"count": []})", "{}", "count: a list where a whole number belongs"},
        {R"({"count": 3000000000})", "{}", "count: a number that it can't hold"},
        {R"({"asset_id": 9223372036854775808})", "{}", "asset_id: a number that it can't hold"},
        {R"({"asset_id": "12x"})", "{}", "asset_id: a text where a whole number belongs"},
        {R"({"ratio": "nan"})", "{}", "ratio: a text where a number belongs"},
        {R"({"ratio": 1e60})", "{}", "ratio: a number that it can't hold"},
        {R"({"exact": "0.5e999"})", "{}", "exact: a number that it can't hold"},
        {R"({"ratio": 1e-60})", R"({"ratio":0.0})", ""},
        {R"({"name": true})", "{}", "name: true or false where a text belongs"},
        {R"({"grade": "BrightGold"})", R"({"grade":"BrightGold"})", ""},
        {R"({"grade": "bright_gold"})", R"({"grade":"BrightGold"})", ""},
        {R"({"grade": 17})", R"({"grade":17})", ""},
        {R"({"grade": "Bronze"})", "{}", "grade: \"Bronze\" is none of its enumerators"},
        {R"({"price": 12.50})", R"({"price":"12.50"})", ""},
        {R"({"price": 3})", R"({"price":"3.00"})", ""},
        {R"({"price": "dear"})", "{}", "price: a text that it can't hold"},
        {R"({"list": [4, "x", 6]})", R"({"list":[4,6]})", "list[1]: a text where a whole number belongs"},
        {R"({"pair": [0, "x", 6]})", R"({"pair":[0,4]})",
         "pair[1]: a text where a whole number belongs; pair: 3 entries where 2 have room"},
        {R"({"pair": [0]})", R"({"pair":[0,4]})", ""},
        {R"({"list": 4})", "{}", "list: a number where a list belongs"},
        {R"({"place": {"y": 1}})", R"({"place":{"x":7,"y":1}})", ""},
        {R"({"place": [1]})", R"({"place":{"x":1,"y":8}})", ""},
        {R"({"place": [1, 2, 3]})", R"({"place":{"x":1,"y":2}})", "place: 3 values where 2 have room"},
        {R"({"places": [{"x": 1}, 5, {"x": {}}]})", R"({"places":[{"x":1,"y":8},{"x":7,"y":8}]})",
         "places[1]: a number where an object belongs; places[2].x: an object where a whole number belongs"},
        {R"({"curve": [[1, 2], [3]]})", R"({"curve":{"keys":[{"x":1,"y":2},{"x":3,"y":8}]}})", ""},
        {R"({"count": null, "place": null, "name": null, "list": null, "maybe": null, "pair": null})",
         R"({"name":"","list":[],"maybe":null})", ""},
        {R"({"maybe": "x"})", "{}", "maybe: a text where a whole number belongs"},
        {R"({"count": 1, "colour": 2})", R"({"count":1})", "no member \"colour\""},
        {R"([true, 1])", R"({"isNew":true,"count":1})", ""},
        {R"("text")", "{}", "a text where an object belongs"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.json);
        Row row;
        std::vector<std::string> problems;
        const bool fits = ReadJson(row, ParseJson(c.json), &problems);
        EXPECT_EQ(fits, problems.empty());
        EXPECT_EQ(fmt::format("{}", fmt::join(problems, "; ")), c.problem);
        EXPECT_EQ(Changes(row).dump(), c.changes);
    }
}

TEST(Fields, ParsesJsonWithExactNumbers)
{
    struct Case {
        std::string_view text;
        const char* result;
    };

    const std::string deep = std::string(100000, '[');
    const Case cases[] = {
        {"{\"a\": 0.10, \"b\": -7} // money", R"({"a":"0.10","b":-7})"},
        {"// first\n[1e2, 18446744073709551616, 9007199254740993]",
         R"(["1e2","18446744073709551616",9007199254740993])"},
        {R"({"a": 1, "b": 2, "a": 3})", R"({"b":2,"a":3})"},
        {"{\n\"key\": secret}", "line 2, column 8: syntax error while parsing value - invalid literal"},
        {"[1,\n2", "line 2, column 2: syntax error while parsing array - unexpected end of input; expected ']'"},
        {"[] []", "line 1, column 4: syntax error while parsing value - unexpected '['; expected end of input"},
        {"[\"\xff\"]", "line 1, column 3: syntax error while parsing value - invalid string: ill-formed UTF-8 byte"},
        {" ", "line 1, column 2: syntax error while parsing value - unexpected end of input; expected '[', '{', or a "
              "literal"},
        {"[1,\n1e999]", "line 2: a number beyond all bounds"},
        {std::string_view("[1]\n\0[2]", 8), "line 2: a NUL byte"},
        {deep, "line 1: more than 500 levels inside each other"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(std::string(c.text).substr(0, 80));
        std::string result;
        try {
            result = ParseJson(c.text).dump();
        } catch (const std::runtime_error& error) {
            result = error.what();
        }
        EXPECT_EQ(result, c.result);
    }
}

// If a growing object copied its members, each of the 450 levels would copy the long list five times.
TEST(Fields, NestedObjectsAreParsedWithoutCopies)
{
    std::string text;
    std::string laterMembers;
    for (int32_t i = 0; i < 16; ++i)
        laterMembers += fmt::format(R"(, "{}": 0)", i);
    for (int32_t i = 0; i < 450; ++i)
        text += R"({"inner": )";
    text += fmt::format("[{}]", fmt::join(std::vector<std::string>(100'000, "[]"), ","));
    for (int32_t i = 0; i < 450; ++i)
        text += laterMembers + "}";

    const CpuStopwatch stopwatch;
    EXPECT_EQ(ParseJson(text).size(), 17u);
    EXPECT_LT(stopwatch.Seconds(), 10);
}

TEST(Fields, FloatsAreWrittenWithTheirOwnDigits)
{
    EXPECT_EQ(WriteJson(std::vector<float>{0.1f, 1.0f / 3, 16777216, -0.0f}).dump(),
              "[0.1,0.33333334,16777216.0,-0.0]");
}

// "08 01 'hi'": hexadecimal, and text in quotes.
std::string Bytes(std::string_view text)
{
    std::string bytes;
    for (size_t i = 0; i < text.size(); ++i) {
        if (text[i] == ' ')
            continue;
        if (text[i] == '\'')
            while (text[++i] != '\'')
                bytes += text[i];
        else
            bytes += static_cast<char>(std::stoi(std::string(text.substr(i++, 2)), nullptr, 16));
    }
    return bytes;
}

TEST(Fields, ProtobufByNumberAndWireType)
{
    struct Case {
        const char *what, *bytes, *changes;
        bool isWhole = true;
    };

    const Case cases[] = {
        {"one of each kind",
         "08 01  10 ff ff ff ff ff ff ff ff ff 01  18 80 01  25 00 00 c0 3f  29 00 00 00 00 00 00 f0 3f  32 02 'hi'",
         R"({"isNew":true,"count":-1,"asset_id":128,"ratio":1.5,"exact":1.0,"name":"hi"})"},
        {"numbers packed and one by one", "4a 02 05 06  48 07", R"({"list":[1,2,5,6,7]})"},
        {"an array takes what has room", "52 03 05 06 07", R"({"pair":[5,6]})"},
        {"records: merged, and one entry each", "62 02 08 01  62 02 10 02  6a 02 08 01  6a 00",
         R"({"place":{"x":1,"y":2},"places":[{"x":1,"y":8},{"x":7,"y":8}]})"},
        {"unknown fields of every wire type",
         "f8 07 01  f9 07 01 02 03 04 05 06 07 08  fa 07 01 'x'  fb 07 08 01 0b 0c fc 07  fd 07 01 02 03 04  10 01",
         R"({"count":1})"},
        {"a known field with another wire type", "12 01 'x'  30 01  18 01", R"({"asset_id":1})"},
        {"a number beyond 15", "c0 0c 03", R"({"type":3})"},
        {"a tag of 0 ends it", "10 01  00  18 01", R"({"count":1})"},
        {"an optional value that is 0", "58 00", R"({"maybe":0})"},
        {"cut in a number", "10 ff", "{}", false},
        {"cut in a text", "32 05 'hi'", "{}", false},
        {"a length beyond everything", "32 ff ff ff ff ff ff ff ff ff 01", "{}", false},
        {"a number without end", "10 ff ff ff ff ff ff ff ff ff ff ff ff 01", "{}", false},
        {"cut in an unknown group", "fb 07 08 01", "{}", false},
        {"the end of a group that never began", "0c", "{}", false},
        {"wire type 7", "17", "{}", false},
        {"no field 0", "05", "{}", false},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Row row;
        EXPECT_EQ(ReadProtobuf(&row, *TypeOf<Row>(), Bytes(c.bytes)), c.isWhole);
        EXPECT_EQ(Changes(row).dump(), c.changes);
    }
}

TEST(Fields, ProtobufLeavesOutZeros)
{
    Row row;
    ASSERT_TRUE(ReadJson(row, ParseJson(R"([0, 0, 0, 0, 0, "", 0, 0, [], [0, 0], 0, [0, 0], [[0, 0]], [], 1, 0])")));
    EXPECT_EQ(WriteProtobuf(&row, *TypeOf<Row>()), Bytes("42 04 '0.00'  52 02 00 00  58 00  6a 00  c0 0c 01"));
}

namespace {
struct MislabelledRow {
    int32_t plain = 0;
    int32_t marked = 0;
    FIELDS(MislabelledRow, (10, plain), (-9, marked))
};
} // namespace

TEST(Fields, ANegativeProtobufNumberMarksAVarintBehindTheTagOfBytes)
{
    const MislabelledRow row{.plain = 3, .marked = 5};
    const std::string bytes = WriteProtobuf(&row, *TypeOf<MislabelledRow>());
    EXPECT_EQ(bytes, Bytes("4a 05  50 03"));
    MislabelledRow read;
    ASSERT_TRUE(ReadProtobuf(&read, *TypeOf<MislabelledRow>(), bytes));
    EXPECT_EQ(Difference(read, row), "");
}

TEST(Fields, ProtobufComesBackAsItWas)
{
    Row row, copy;
    ASSERT_TRUE(ReadJson(
        row,
        ParseJson(
            R"([1, -5, -6, -0.1, 1e300, "ä", 3, 12.5, [-1, 0, 1], [1, -2], null, [1, -1], [[5, 6], [7, -8]], [[1, 1]], 1, 2])")));
    copy.list.clear(), copy.maybe = {}; // lists gain entries, and nothing says that there is no value
    const std::string bytes = WriteProtobuf(&row, *TypeOf<Row>());
    ASSERT_TRUE(ReadProtobuf(&copy, *TypeOf<Row>(), bytes));
    EXPECT_EQ(Difference(row, copy), "");

    int32_t accepted = 0;
    for (size_t length = 0; length < bytes.size(); ++length)
        accepted += ReadProtobuf(&copy, *TypeOf<Row>(), bytes.substr(0, length));
    EXPECT_EQ(accepted, 16) << "a cut shows everywhere but between two of its 16 entries";
}

TEST(Fields, DifferenceNamesWhereTwoValuesPart)
{
    struct Case {
        const char* change;
        const char* difference;
    };

    const Case cases[] = {
        {"{}", ""},
        {R"({"ratio": 0.1})", "ratio: 0.5 != 0.1"},
        {R"({"place": {"y": 1}, "type": 3})", "place.y: 8 != 1"},
        {R"({"list": [1, 3]})", "list[1]: 2 != 3"},
        {R"({"places": [[1, 2]]})", "places: 0 != 1 entries"},
        {R"({"maybe": null})", "maybe: 9 != null"},
        {R"({"price": 2, "grade": "None"})", "grade: \"Silver\" != \"None\""},
    };
    for (const Case& c : cases) {
        Row changed;
        ASSERT_TRUE(ReadJson(changed, ParseJson(c.change)));
        EXPECT_EQ(Difference(Row(), changed), c.difference);
    }
}
