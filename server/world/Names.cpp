/*
 * Folds names so that different spellings compare equal, and checks names against forbidden ones.
 * Texts are decoded from UTF-8 into whole letters, changed letter by letter and encoded again. The
 * constructor of ForbiddenNames fills its sets with folded words and parts, and its questions fold
 * their text in the same way before they look it up.
 */
#include "server/world/Names.h"

#include <sstream>

namespace Orvanne::Kestrune {

namespace {

constexpr char32_t CaseDistance = 0x20;

bool IsDigit(char32_t c)
{
    return c >= '0' && c <= '9';
}

bool IsLatinCapital(char32_t c)
{
    return (c >= 'A' && c <= 'Z') || (c >= U'À' && c <= U'Þ' && c != U'×');
}

bool IsLetter(char32_t c)
{
    // Everything from ß upwards counts, Cyrillic too, except the division sign.
    return IsLatinCapital(c) || (c >= 'a' && c <= 'z') || (c >= U'ß' && c != U'÷');
}

char32_t Lower(char32_t c)
{
    // From Ѡ on, an even code becomes the odd one after it and an odd one stays: Ґ, 0x490, becomes
    // ґ, 0x491.
    return IsLatinCapital(c) || (c >= U'А' && c <= U'Я') ? c + CaseDistance
           : c >= U'Ѐ' && c <= U'Џ'                      ? c + 0x50
           : c >= U'Ѡ' && c <= U'ԯ'                     ? c | 1
                                                         : c;
}

char32_t Upper(char32_t c)
{
    // ß and ÿ stay as they are, since there is no capital 0x20 below them.
    return IsLatinCapital(c - CaseDistance) || (c >= U'а' && c <= U'я') ? c - CaseDistance
           : c >= U'ѐ' && c <= U'џ'                                     ? c - 0x50
                                                                        : c;
}

// Knows small letters only, so Lower has to come first. The Latin table has one entry for each
// code from à to ÿ: é is the tenth and gives e. The two Cyrillic tables belong together position
// by position.
char32_t WithoutAccent(char32_t c)
{
    static constexpr std::u32string_view latin = U"aaaaaaæceeeeiiiiðnooooo÷øuuuuyþy";
    static constexpr std::u32string_view cyrillic = U"йёїўѐѓќѝ";
    static constexpr std::u32string_view plain = U"иеіуегки";
    if (c >= U'à' && c <= U'ÿ') {
        return latin[c - U'à'];
    }
    size_t found = cyrillic.find(c);
    return found == cyrillic.npos ? c : plain[found];
}

template <class Change>
std::string Changed(std::string_view text, Change change)
{
    std::u32string letters = DecodeText(text);
    std::transform(letters.begin(), letters.end(), letters.begin(), change);
    return EncodeText(letters);
}

/// Runs of letters or digits, folded. A capital after a small letter begins a new one: "LazyOtter".
std::vector<std::string> SplitWords(std::string_view text)
{
    std::vector<std::string> words;
    // The blank makes the first letter or digit begin a word, so that back() below finds one.
    char32_t last = ' ';
    for (char32_t c : DecodeText(text)) {
        bool isSameKind = (IsLetter(last) && IsLetter(c)) || (IsDigit(last) && IsDigit(c));
        bool isNewWord = IsLatinCapital(c) && !IsLatinCapital(last);
        if ((IsLetter(c) || IsDigit(c)) && (!isSameKind || isNewWord)) {
            words.emplace_back();
        }
        if (IsLetter(c) || IsDigit(c)) {
            words.back() += EncodeText(std::u32string(1, WithoutAccent(Lower(c))));
        }
        last = c;
    }
    return words;
}

std::string Join(const std::vector<std::string>& words, std::string_view between)
{
    std::string joined;
    for (const std::string& word : words) {
        joined += joined.empty() ? word : std::string(between) + word;
    }
    return joined;
}

} // namespace

std::u32string DecodeText(std::string_view text)
{
    std::u32string letters;
    for (size_t i = 0; i < text.size();) {
        auto lead = static_cast<uint8_t>(text[i]);
        size_t length = lead < 0x80 ? 1 : lead < 0xe0 ? 2 : lead < 0xf0 ? 3 : 4;
        // The mask leaves the letter's own bits of the lead byte: for é, 0xC3 0xA9, it is 0x1F,
        // and 3 << 6 | 0x29 gives 0xE9.
        char32_t letter = length == 1 ? lead : lead & (0x7fu >> length);
        for (size_t k = 1; k < length && i + k < text.size(); ++k) {
            letter = letter << 6 | (static_cast<uint8_t>(text[i + k]) & 0x3f);
        }
        letters.push_back(letter);
        i += length;
    }
    return letters;
}

std::string EncodeText(std::u32string_view text)
{
    std::string encoded;
    for (char32_t letter : text) {
        int more = letter < 0x80 ? 0 : letter < 0x800 ? 1 : letter < 0x10000 ? 2 : 3;
        constexpr uint8_t leads[] = {0, 0xc0, 0xe0, 0xf0};
        encoded += static_cast<char>(leads[more] | letter >> 6 * more);
        while (more-- > 0) {
            encoded += static_cast<char>(0x80 | (letter >> 6 * more & 0x3f));
        }
    }
    return encoded;
}

std::string ToLower(std::string_view text)
{
    return Changed(text, [](char32_t c) { return Lower(c); });
}

std::string ToUpper(std::string_view text)
{
    return Changed(text, [](char32_t c) { return Upper(c); });
}

std::string FoldName(std::string_view name)
{
    std::u32string letters = DecodeText(name);
    std::erase(letters, U' ');
    // Small letters first, then accents: "Zoë Li" becomes "zoeli".
    std::transform(letters.begin(), letters.end(), letters.begin(), [](char32_t c) { return WithoutAccent(Lower(c)); });
    return EncodeText(letters);
}

// Looks up the four bytes at each position and compares only the parts that begin with them. A
// part therefore needs at least four bytes: a shorter one would lie under a key that is never
// asked for.
bool ForbiddenNames::Parts::IsIn(std::string_view text) const
{
    for (size_t at = 0; at + Start <= text.size(); ++at) {
        auto found = _parts.find(std::string(text.substr(at, Start)));
        if (found != _parts.end() &&
            std::any_of(found->second.begin(), found->second.end(),
                        [&](const std::string& part) { return text.substr(at).starts_with(part); })) {
            return true;
        }
    }
    return false;
}

ForbiddenNames::ForbiddenNames(const WorldTables::ForbiddenTable& table)
{
    std::unordered_set<std::string> plain(table.Athletes.Plain.begin(), table.Athletes.Plain.end());
    constexpr size_t longEnough = 6;
    for (const std::string* names : {&table.Athletes.Men, &table.Athletes.Women}) {
        std::istringstream list(*names);
        for (std::string name; std::getline(list, name, ',');) {
            // Each name has to hold a letter or digit, since its first and last words are taken
            // unchecked. "Mia Longfield" gives the whole name "mia longfield", the initials "mial"
            // and the part "mialongfield".
            std::vector<std::string> words = SplitWords(name);
            std::string last = words.back();
            _whole.insert(Join(words, " "));
            _initials.insert(words.front() + last.substr(0, 1));
            if (std::string all = Join(words, ""); all.size() >= longEnough) {
                _parts.Add(all);
            }
            // A last name from the plain list is not forbidden by itself, only together with the
            // first name.
            if (!plain.contains(last)) {
                _words.insert(last);
                if (last.size() >= longEnough) {
                    _parts.Add(last);
                }
            }
        }
    }
    for (const Words* words : {&table.OnlyOne, &table.Brands, &table.Numbers, &table.RudeWords}) {
        for (const std::string& word : *words) {
            _words.insert(FoldName(word));
        }
    }
    // Whatever is rude goes into the general sets too, so IsForbidden covers all that IsRude
    // finds.
    for (const std::string& word : table.RudeWords) {
        _rudeWords.insert(FoldName(word));
    }
    for (const std::string& part : table.RudeAnywhere) {
        _parts.Add(FoldName(part));
        _rudeParts.Add(FoldName(part));
    }
}

bool ForbiddenNames::IsRude(std::string_view text) const
{
    std::vector<std::string> words = SplitWords(text);
    // Words are compared whole, but parts are sought in all words run together, so a part is also
    // found across a blank.
    return std::any_of(words.begin(), words.end(),
                       [this](const std::string& word) { return _rudeWords.contains(word); }) ||
           _rudeParts.IsIn(Join(words, ""));
}

bool ForbiddenNames::IsForbidden(std::string_view name) const
{
    std::vector<std::string> words = SplitWords(name);
    return std::any_of(words.begin(), words.end(), [this](const std::string& word) { return _words.contains(word); }) ||
           _whole.contains(Join(words, " ")) || _parts.IsIn(Join(words, ""));
}

bool ForbiddenNames::IsAthlete(std::string_view firstName, std::string_view initial) const
{
    return _initials.contains(FoldName(firstName) + FoldName(initial));
}

} // namespace Orvanne::Kestrune
