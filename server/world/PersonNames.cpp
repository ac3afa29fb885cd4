/*
 * Makes names by filling forms such as "{How}{Who}" with words from the tables. Each try draws a
 * form, lets a `Chooser` write it, and takes the result only if it has a fitting length, is free
 * and is not forbidden. The draws depend on the person's fate and the number of the try, so a
 * refused name leads to another one, while the same fate and the same free names give the same
 * result.
 */
#include "server/world/PersonNames.h"

#include <stdexcept>

namespace Orvanne::Kestrune {

namespace {

// After so many refused names the search gives up.
constexpr int Tries = 1000;
constexpr size_t Shortest = 3;
// In letters, not bytes, like the shortest.
constexpr size_t Longest = 16;

// Draws a form by weight. With weights 1 and 3, a chance of 0.5 leaves 2, then 1, then -2, so the
// second is taken. The map sorts by text, so adding a form can change what others draw.
const std::string& PickForm(const std::map<std::string, int>& forms, double chance)
{
    int sum = 0;
    for (const auto& [form, weight] : forms) {
        sum += weight;
    }
    double left = chance * sum;
    for (const auto& [form, weight] : forms) {
        left -= weight;
        if (left < 0.0) {
            return form;
        }
    }
    // Reached only if the chance is 1 or rounding leaves a rest; the map may not be empty.
    return forms.rbegin()->first;
}

std::string Capitalized(std::string_view text)
{
    std::u32string letters = DecodeText(text);
    // Cuts after a whole letter, which may be several bytes. The text needs at least one letter,
    // because `substr(1)` throws on an empty one.
    return ToUpper(EncodeText(letters.substr(0, 1))) + EncodeText(letters.substr(1));
}

} // namespace

/// Fills the forms of one person's nth try.
struct PersonNames::Chooser
{
    const WorldTables::NamesTable& table;
    const Fate& fate;
    const WorldTables::Language& language;
    const Words& firstNames;
    // Goes into every question, so a new try draws new words, while asking for the same part twice
    // in one try gives the same word.
    int nth;

    std::string Part(const std::string& key) const
    {
        auto pick = [&](const Words& words, std::string_view question) { return PickOne(words, fate(question, nth)); };
        if (key == "name") {
            return pick(firstNames, key);
        }
        if (key == "who") {
            return pick(language.Who, key);
        }
        if (key == "ready") {
            return pick(language.Ready, key);
        }
        if (key == "coined") {
            return pick(table.Parts.at("coined"), key) + pick(table.Parts.at("coinedEnd"), "coinedEnd");
        }
        // These three are called differently in the tables; other keys are the names of their
        // lists, and an unknown one throws.
        const char* list = key == "i"        ? "initials"
                           : key == "year"   ? "years"
                           : key == "number" ? "numbers"
                                             : key.c_str();
        return pick(table.Parts.at(list), list);
    }

    /// {name} is written small, {Name} with a capital, {NAME} in capitals.
    std::string Fill(const std::string& key) const
    {
        std::string lower = ToLower(key);
        std::string part = Part(lower);
        // A single letter is its own capital form, so {I} must not count as written in capitals;
        // it goes on to the line below.
        if (key.size() > 1 && key == ToUpper(key)) {
            return ToUpper(part);
        }
        // Only names and initials are made small; other parts, like {who}, stay as the tables have
        // them.
        return key != lower ? Capitalized(part) : key == "name" || key == "i" ? ToLower(part) : part;
    }

    std::string Write(std::string_view form) const
    {
        std::string name;
        while (!form.empty()) {
            // Without another brace this is the end of the form, so the rest is copied as it is.
            size_t open = std::min(form.find('{'), form.size());
            name += form.substr(0, open);
            form.remove_prefix(open);
            if (!form.empty()) {
                // Forms must close each brace that they open.
                size_t close = form.find('}');
                name += Fill(std::string(form.substr(1, close - 1)));
                form.remove_prefix(close + 1);
            }
        }
        return name;
    }
};

PersonNames::PersonNames(const WorldTables::NamesTable& table, const ForbiddenNames& forbidden)
    : _table(table), _forbidden(forbidden)
{
}

std::string PersonNames::Choose(const Fate& fate, const WorldTables::Home& home, bool isMan, const IsFree& isFree) const
{
    // Drawn once and not per try, so somebody meant to have a nickname gets one however many are
    // refused.
    const auto& forms = _table.Forms.at(fate("nickname") < home.Nicknames ? "nickname" : "name");
    for (int nth = 0; nth < Tries; ++nth) {
        const std::string& form = PickForm(forms, fate("form", nth));
        std::string lower = ToLower(form);
        // The lists for {how} and {court} are the same for every language, so the words beside
        // them are taken from English.
        bool isEnglish =
            lower.find("{how}") != lower.npos || lower.find("{court}") != lower.npos || fate("language", nth) >= 0.5;
        Chooser chooser{_table, fate, _table.Languages.at(isEnglish ? "en" : home.Speaks),
                        isMan ? home.Men : home.Women, nth};
        std::string name = chooser.Write(form);
        size_t length = DecodeText(name).size();
        // Asks again for the parts already written: the same try gives the same name and initial.
        bool isAthlete =
            lower.find("{i}") != lower.npos && _forbidden.IsAthlete(chooser.Part("name"), chooser.Part("i"));
        if (length >= Shortest && length <= Longest && !isAthlete && isFree(FoldName(name)) &&
            !_forbidden.IsForbidden(name)) {
            return name;
        }
    }
    throw std::runtime_error("No name is left");
}

// Varies a wanted name. It is the only one in the list, so {name} always gives it back. Unlike the
// other two, this returns an empty text when nothing is found, and the caller must expect that.
std::string PersonNames::SuggestLike(const std::string& name, const Fate& fate, const IsFree& isFree) const
{
    const Words names{name};
    const auto& forms = _table.Forms.at("taken");
    for (int nth = 0; nth < Tries; ++nth) {
        Chooser chooser{_table, fate, _table.Languages.at("en"), names, nth};
        std::string like = chooser.Write(PickForm(forms, fate("form", nth)));
        if (DecodeText(like).size() <= Longest && isFree(FoldName(like)) && !_forbidden.IsForbidden(like) &&
            !_forbidden.IsAthlete(name, chooser.Part("i"))) {
            return like;
        }
    }
    return {};
}

std::string PersonNames::Suggest(const Fate& fate, const IsFree& isFree) const
{
    const WorldTables::Language& english = _table.Languages.at("en");
    for (int nth = 0; nth < Tries; ++nth) {
        // The form below has no {name}, so the list given in place of first names is not used.
        Chooser chooser{_table, fate, english, english.Who, nth};
        // The number runs from 1 to 99: a draw of 0.5 gives 1 + 49 = 50.
        std::string name =
            chooser.Write("{How}{Who}") + std::to_string(1 + static_cast<int>(fate("digits", nth) * 99.0));
        if (DecodeText(name).size() <= Longest && isFree(FoldName(name)) && !_forbidden.IsForbidden(name)) {
            return name;
        }
    }
    throw std::runtime_error("No name is left");
}

} // namespace Orvanne::Kestrune
