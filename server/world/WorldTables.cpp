/*
 * Reads the tables from which the world is made: flags, styles, names, forbidden names and clans.
 * Load gathers them all, and LoadFlags serves those who need just the flags. Each type tells in
 * Describe which key in the file belongs to which field, and lists of words are written as one
 * text with blanks between them.
 */
#include "server/world/WorldTables.h"

#include "engine/data/ContentFile.h"
#include "game/data/tables/ContentTable.h"

#include <iterator>
#include <sstream>

namespace Orvanne::Kestrune {

WorldTables WorldTables::Load()
{
    // Has a name so that it lives until the end of the function, and so during LoadFlags as well.
    StrictReading strict;
    WorldTables tables;
    tables.Flags = LoadFlags();
    ReadTable("styles.json", tables.Styles, "world");
    tables.Names = ContentFile("world/names.json").Read<NamesTable>();
    tables.Forbidden = ContentFile("world/forbidden.json").Read<ForbiddenTable>();
    tables.Clans = ContentFile("world/clans.json").Read<ClansTable>();
    return tables;
}

std::vector<WorldTables::Flag> WorldTables::LoadFlags()
{
    std::vector<Flag> flags;
    ReadTable("flags.json", flags, "world");
    return flags;
}

// Common holds the weights in leagues 1, 5 and 10, with straight lines between them. With 2, 4 and
// 1, league 3 gets 3 and league 8 gets 2.2. Beyond league 10 the line goes on and may fall below
// zero; StyleOf passes over such styles.
float WorldTables::Style::WeightIn(int league) const
{
    constexpr int middle = 5;
    auto between = [](float from, float to, int step, int steps) {
        return from + (to - from) * static_cast<float>(step) / static_cast<float>(steps);
    };
    return league <= middle ? between(Common[0], Common[1], league - 1, middle - 1)
                            : between(Common[1], Common[2], league - middle, 5);
}

// The quoted keys have to match the files, so whoever renames one here must rename it there.
void WorldTables::Flag::Describe(Fields& fields)
{
    fields("id", &Flag::Id)("utc", &Flag::Utc)("people", &Flag::People)("homes", &Flag::Homes);
}

void WorldTables::Home::Describe(Fields& fields)
{
    fields("speaks", &Home::Speaks)("looks", &Home::Looks)("nicknames",
                                                           &Home::Nicknames)("men", &Home::Men)("women", &Home::Women);
}

void WorldTables::Language::Describe(Fields& fields)
{
    fields("who", &Language::Who)("ready", &Language::Ready);
}

void WorldTables::LooksTable::Describe(Fields& fields)
{
    fields("men", &LooksTable::Men)("women", &LooksTable::Women)("chances", &LooksTable::Chances);
}

void WorldTables::NamesTable::Describe(Fields& fields)
{
    using Table = NamesTable;
    fields("looks", &Table::Looks)("forms", &Table::Forms)("parts", &Table::Parts)("languages", &Table::Languages)(
        "homes", &Table::Homes);
}

void WorldTables::ForbiddenTable::AthletesTable::Describe(Fields& fields)
{
    using Table = AthletesTable;
    fields("men", &Table::Men)("women", &Table::Women)("plain", &Table::Plain);
}

void WorldTables::ForbiddenTable::Describe(Fields& fields)
{
    using Table = ForbiddenTable;
    fields("athletes", &Table::Athletes)("onlyOne", &Table::OnlyOne)("brands", &Table::Brands)(
        "numbers", &Table::Numbers)("rudeAnywhere", &Table::RudeAnywhere)("rudeWords", &Table::RudeWords);
}

void WorldTables::ClanGroup::Describe(Fields& fields)
{
    fields("names", &ClanGroup::Names)("from", &ClanGroup::From);
}

void WorldTables::ClanTexts::Describe(Fields& fields)
{
    fields("we", &ClanTexts::We)("you", &ClanTexts::You);
}

void WorldTables::ClansTable::Describe(Fields& fields)
{
    fields("clans", &ClansTable::Clans)("texts", &ClansTable::Texts);
}

// GiveSkills reads the skills as tenths of an upgrade, and Dress looks for item ids in the gear.
// The id is also the key of the draw in StyleOf, so a new id can move people to another style.
void WorldTables::Style::Describe(Fields& fields)
{
    fields("id", &Style::Id)("name", &Style::Name)("meets", &Style::Meets)("common", &Style::Common)(
        "skills", &Style::Skills)("gear", &Style::Gear)("boosts", &Style::Boosts)("play", &Style::Play);
}

} // namespace Orvanne::Kestrune

namespace Orvanne {

// Splits at any white space, however much there is, and replaces what the list held. A blank text
// gives an empty list.
void JsonForm<Kestrune::Words>::Read(const Json& json, Kestrune::Words& value)
{
    std::istringstream text(ToText(json));
    value.assign(std::istream_iterator<std::string>(text), {});
}

// A word with a blank inside comes back from Read as two.
Json JsonForm<Kestrune::Words>::Write(const Kestrune::Words& value)
{
    std::string text;
    for (const std::string& word : value) {
        text += (text.empty() ? "" : " ") + word;
    }
    return text;
}

} // namespace Orvanne
