// Holds `content/localization` to its README, and everybody who names a text to the tables.

#include "engine/data/Format.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "engine/testing/TestWorld.h"
#include "game/localization/Language.h"
#include "game/localization/TextTables.h"

#include <gtest/gtest.h>
#include <pugixml.hpp>

#include <algorithm>
#include <map>
#include <regex>
#include <set>

namespace Orvanne::Kestrune {
namespace {

/// "{0}", "{1}" and the pictures and styles that a translation must keep.
std::multiset<std::string> Holes(const std::string& text)
{
    // Gathered in a multiset, so a translation may change their order but not their number: "{0}
    // of {1}" matches "{1}: {0}", while a second "{0}" would not pass.
    static const std::regex hole(R"(\{\d[^}]*\}|<[^>]*>)");
    std::multiset<std::string> found;
    for (std::sregex_iterator i(text.begin(), text.end(), hole), end; i != end; ++i) {
        found.insert(i->str());
    }
    return found;
}

/// Letters that are seen; a number or a picture takes about two.
int Letters(const std::string& text)
{
    // Tags go first and count for nothing, then each hole becomes two digits: "<b>{0}</b> won" is
    // measured as "00 won", 6 letters.
    static const std::regex style(R"(<[^>]*>)"), hole(R"(\{\d[^}]*\})");
    std::string seen = std::regex_replace(std::regex_replace(text, style, ""), hole, "00");
    // Bytes of the form 10xxxxxx continue a UTF-8 letter and are skipped, so "é" with its two
    // bytes counts once.
    return static_cast<int>(std::count_if(seen.begin(), seen.end(), [](char byte) { return (byte & 0xc0) != 0x80; }));
}

TEST(Texts, EveryLanguageHasThemAllAndTheyFit)
{
    TestWorld world;
    // Comments in the English tables give the room in letters: "(20; descriptions 80)" sets both
    // limits, "(20)" the same one for both.
    static const std::regex roomInComment(R"(\((\d+)(?:; descriptions (\d+))?\))");
    std::map<std::string, TextTables> translations;
    for (const LanguageInfo& language : AllLanguages()) {
        // A language that lacks a whole file gets the English one from Load, so what fails below
        // is a file that is there but lacks a key.
        translations.emplace(language.InternalCode, TextTables::Load(language.InternalCode));
    }
    for (const char* table : TextTables::Names) {
        pugi::xml_document document;
        // The default parsing drops comments, and with them the limits.
        document.load_file((Folders::Content() / Format("localization/{0}.EN.xml", table)).c_str(),
                           pugi::parse_default | pugi::parse_comments);
        // A limit holds for the texts after its comment until the next one. Before the first it is
        // 0, so a visible English text there fails.
        int room = 0;
        int descriptionRoom = 0;
        for (pugi::xml_node node : document.document_element()) {
            std::string comment = node.value();
            if (std::smatch found;
                node.type() == pugi::node_comment && std::regex_search(comment, found, roomInComment)) {
                room = std::stoi(found[1]);
                descriptionRoom = found[2].matched ? std::stoi(found[2]) : room;
            }
            if (node.type() != pugi::node_element) {
                continue;
            }
            std::string key = node.attribute("name").value();
            // Without its first letter the word is found in "Description" as well as in
            // "description".
            int letters = key.find("escription") != std::string::npos ? descriptionRoom : room;
            const std::string& english = *translations.at("EN").Find(key);
            for (const auto& [language, texts] : translations) {
                const std::string* text = texts.Find(key);
                // Ends the test here, as the next lines read through the pointer.
                ASSERT_TRUE(text) << language << " lacks " << key;
                EXPECT_EQ(Holes(*text), Holes(english)) << language << " " << key << ": " << *text;
                // Translations may run two fifths longer plus two letters: room for 20 becomes 28
                // + 2 = 30. The division rounds down, so 12 gives 16 + 2 = 18.
                int most = language == "EN" ? letters : letters * 7 / 5 + 2;
                EXPECT_LE(Letters(*text), most) << language << " " << key << ": " << *text;
            }
        }
    }
}

TEST(Texts, EveryKeyThatIsNamedHasOne)
{
    TestWorld world;
    // Dotted names that begin like texts and are none: settings, files, analytics.
    static const std::regex noText(R"((options\.(language|sound)|settings|ads\.(offerwalltime|reward)|consent|)"
                                   R"(tutorial\.p\d|tips\.seen|.*\.(json|xml|png|db|rec|md|glsl|wav)$).*)");
    // Takes names in double quotes that begin with a small letter and have at least one dot. Keys
    // such as "ErrorCode.TimeOut.Title" begin with a capital and are not looked at.
    static const std::regex key(R"re("([a-z][A-Za-z]*(\.[A-Za-z0-9]+)+)")re");
    // English is enough, since the test above holds the other languages to the same keys.
    TextTables texts = TextTables::Load("EN");
    std::set<std::string> groups;
    std::filesystem::path house = Folders::Content().parent_path();
    for (const char* table : TextTables::Names) {
        std::string xml = Files::ReadText(Folders::Content() / Format("localization/{0}.EN.xml", table)).value();
        // Collects the first parts of the keys, "general" for "general.cancel". A dotted name in
        // the sources passes for a text only if it begins with one of them.
        for (std::sregex_iterator i(xml.begin(), xml.end(), key), end; i != end; ++i) {
            std::string name = (*i)[1];
            groups.insert(name.substr(0, name.find('.')));
        }
    }
    for (const char* room : {"game", "app", "content/ui", "content/scenes", "content/tutorial"}) {
        for (const auto& entry : std::filesystem::recursive_directory_iterator(house / room)) {
            std::string file = entry.path();
            // Analytics names events, and nobody reads them in the game.
            bool isNoScreen = file.ends_with("_test.cpp") || file.find("/testing/") != std::string::npos ||
                              file.find("/analytics/") != std::string::npos;
            if (!entry.is_regular_file() || isNoScreen) {
                continue;
            }
            std::string source = Files::ReadText(entry.path()).value();
            for (std::sregex_iterator i(source.begin(), source.end(), key), end; i != end; ++i) {
                std::string name = (*i)[1];
                bool isText = groups.contains(name.substr(0, name.find('.'))) && !std::regex_match(name, noText);
                bool hasText = texts.Find(name);
                // Code may name just the beginning of a key: Count is given "datetime.week" and
                // adds the ending itself, so a text under "datetime.week.pl" will do.
                for (const char* ending : {".pl", ".title", ".header", ".touch"}) {
                    hasText = hasText || texts.Find(name + ending);
                }
                // Doesn't stop at the first name without a text, so one run lists them all.
                EXPECT_TRUE(!isText || hasText)
                    << file << ": " << name << " has no text. If it is none, say so in this test.";
            }
        }
    }
}

} // namespace
} // namespace Orvanne::Kestrune
