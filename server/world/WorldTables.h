#pragma once

#include "engine/data/Fields.h"
#include "game/terms/SkillPointType.h"

#include <map>
#include <string>
#include <vector>

namespace Orvanne::Kestrune {

/// A text of several words, or a list.
struct Words : std::vector<std::string>
{
    using vector::vector;
};

/// What the people of the world are made from: `content/world`.
struct WorldTables
{
    /// Somewhere to live.
    struct Flag
    {
        std::string Id;
        /// The clock there.
        float Utc = 0.0f;
        int People = 0;
        /// Each with the same chance.
        Words Homes;

        static void Describe(Fields& fields);
    };
    /// People who have their names from the same list.
    struct Home
    {
        std::string Speaks;
        std::string Looks;
        /// The share of them that plays under one.
        float Nicknames = 0.0f;
        Words Men;
        Words Women;

        static void Describe(Fields& fields);
    };
    struct Language
    {
        /// Nouns for somebody.
        Words Who;
        /// Whole nicknames.
        Words Ready;

        static void Describe(Fields& fields);
    };
    struct LooksTable
    {
        // Ids of characters.
        std::vector<int> Men;
        std::vector<int> Women;
        std::map<std::string, std::vector<int>> Chances;

        static void Describe(Fields& fields);
    };
    struct NamesTable
    {
        LooksTable Looks;
        /// "{Name} {I}.", with its weight.
        std::map<std::string, std::map<std::string, int>> Forms;
        std::map<std::string, Words> Parts;
        std::map<std::string, Language> Languages;
        std::map<std::string, Home> Homes;

        static void Describe(Fields& fields);
    };
    struct ForbiddenTable
    {
        struct AthletesTable
        {
            // "First Last, First Last".
            std::string Men;
            std::string Women;
            /// Last names that are also ordinary words.
            Words Plain;

            static void Describe(Fields& fields);
        };
        AthletesTable Athletes;
        Words OnlyOne;
        Words Brands;
        Words Numbers;
        Words RudeAnywhere;
        Words RudeWords;

        static void Describe(Fields& fields);
    };
    struct ClanGroup
    {
        std::vector<std::string> Names;
        /// Homes of most of their people; none is anywhere.
        Words From;

        static void Describe(Fields& fields);
    };
    struct ClanTexts
    {
        /// Who they are, and whom they look for.
        std::vector<std::string> We;
        std::vector<std::string> You;

        static void Describe(Fields& fields);
    };
    struct ClansTable
    {
        std::vector<ClanGroup> Clans;
        /// By language.
        std::map<std::string, ClanTexts> Texts;

        static void Describe(Fields& fields);
    };
    /// A manner of play.
    struct Style
    {
        std::string Id;
        std::string Name;
        std::string Meets;
        /// How common it is in the leagues 1, 5 and 10.
        std::vector<float> Common;
        /// Points above or below his other skills.
        std::map<SkillPointType, int> Skills;
        // What he takes first.
        std::vector<int> Gear;
        std::map<std::string, int> Boosts;
        /// For those who play so: scripted opponents, and teachers of agents.
        Json Play;

        float WeightIn(int league) const;
        static void Describe(Fields& fields);
    };

    std::vector<Flag> Flags;
    NamesTable Names;
    ForbiddenTable Forbidden;
    ClansTable Clans;
    std::vector<Style> Styles;

    /// Throws `JsonError` when a table is broken.
    static WorldTables Load();
    static std::vector<Flag> LoadFlags();
};

} // namespace Orvanne::Kestrune

namespace Orvanne {
template <>
struct JsonForm<Kestrune::Words>
{
    static void Read(const Json& json, Kestrune::Words& value);
    static Json Write(const Kestrune::Words& value);
};
} // namespace Orvanne
