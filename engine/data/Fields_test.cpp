/*
 * Sends small records and raw texts through the field table and the JSON parser. A record must be
 * written exactly as it was read, so the order of keys and the look of numbers count as well. Bad
 * values must be refused, with an error that names the way to them.
 */
#include "engine/data/Fields.h"

#include <gtest/gtest.h>

namespace Orvanne {
namespace {

enum class CourtSurface
{
    // The gap puts Grass at 5, so a name's number can't be taken from its position.
    Clay,
    Acrylic = 4,
    Grass
};

struct Racket
{
    std::string Name;
    CourtSurface Court = CourtSurface::Clay;
    std::optional<int> Level;
    static void Describe(Fields& fields)
    {
        // The space in "lvl " belongs to the key, in documents as in errors.
        fields("name", &Racket::Name)("court", &Racket::Court)("lvl ", &Racket::Level);
    }
};

struct Bag
{
    std::vector<Racket> Rackets;
    std::map<int, float> Tension;
    Vector3 Place;
    static void Describe(Fields& fields)
    {
        fields("rackets", &Bag::Rackets)("tension", &Bag::Tension)("place", &Bag::Place);
    }
};

TEST(Fields, ARecordReadsWritesAndReadsAgainToTheSame)
{
    // The first racket names no level and must not gain one. The float 0.1 must not come back as
    // 0.10000000149, its value as a double.
    const char* text = R"({"rackets":[{"name":"é \" 1","court":4},{"name":"b","court":5,"lvl ":3}],)"
                       R"("tension":{"7":0.1},"place":[1.5,0.0,-2.25]})";
    Bag bag = FromJson<Bag>(Json::Parse(text));
    EXPECT_EQ(bag.Rackets[1].Level, 3);
    EXPECT_EQ(ToJson(bag).Write(), text);
}

TEST(Fields, ReadsEnumerationsByNameAndSaysWhereAValueIsWrong)
{
    EXPECT_EQ(FromJson<Racket>(Json::Parse(R"({"court":"Grass","unknown":[]})")).Court, CourtSurface::Grass);
    try {
        FromJson<Bag>(Json::Parse(R"({"rackets":[{"lvl ":[1]}]})"));
        FAIL();
    } catch (const JsonError& error) {
        // The inner record puts "lvl " in front, then the outer one "rackets"; the element's index
        // isn't told.
        EXPECT_STREQ(error.what(), "rackets: lvl : expected a whole number, found a list [1]");
    }
}

TEST(Fields, AnImpossibleNumberIsRefused)
{
    struct Row
    {
        int Count = 0;
        Vector2 Place;
        static void Describe(Fields& fields)
        {
            fields("count", &Row::Count).Within(0, 20);
            fields("place", &Row::Place).Within(-1, 1);
        }
    };
    EXPECT_EQ(FromJson<Row>(Json::Parse(R"({"count":20,"place":[-1,1]})")).Count, 20);
    // The range is checked on the double before the field's own reader runs, which matters for
    // 1e300: no int can hold it. In the last text only the second number is out of range.
    for (const char* text : {R"({"count":21})", R"({"count":1e300})", R"({"place":[0,-2]})"}) {
        EXPECT_THROW(FromJson<Row>(Json::Parse(text)), JsonError) << text;
    }
}

TEST(Json, RefusesWhatIsNoJson)
{
    for (const char* text : {"", "{", "[1,]", "nul", "{\"a\":1}x"}) {
        EXPECT_THROW(Json::Parse(text), JsonError) << text;
    }
    // Deep nesting must end in an error and not in an overflowing stack.
    EXPECT_THROW(Json::Parse(std::string(100000, '[')), JsonError);
}

TEST(Json, OfANameThatComesAgainTheLastValueStaysInThePlaceOfTheFirst)
{
    // Small and large objects must follow the same rule: the repeated name keeps index 3, takes
    // the new value and doesn't add to the size.
    for (int names : {9, 9000}) {
        std::string text = "{";
        for (int i = 0; i < names; ++i) {
            text += "\"name " + std::to_string(i) + "\":" + std::to_string(i) + ",";
        }
        Json read = Json::Parse(text + R"("name 3":"again"})");
        const JsonDictionary& dictionary = *read.AsDictionary();
        ASSERT_EQ(dictionary.Size(), static_cast<size_t>(names));
        EXPECT_EQ(dictionary.begin()[3].value, Json("again"));
        EXPECT_EQ(dictionary.begin()[names - 1].value, Json(names - 1));
    }
}

} // namespace
} // namespace Orvanne
