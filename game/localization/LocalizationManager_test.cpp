/*
 * Tests the lookup of texts, the choice of language and the wording of numbers and errors. The
 * tests on LocalizationTables write small tables into the data folder and point the content folder
 * there; the others read the game's own content. Each test or case has a TestWorld of its own,
 * because language and tables are kept once they are decided. Tables must therefore be written
 * before the first text is asked for.
 */
#include "game/localization/LocalizationManager.h"

#include "engine/storage/Folders.h"
#include "engine/testing/TestWorld.h"
#include "game/core/UserPreferences.h"
#include "game/terms/ErrorCode.h"
#include "services/ILocaleController.h"

#include <fstream>
#include <gmock/gmock.h>

namespace Orvanne::Kestrune {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// A device with a fixed language and region. The id joins them with "_" to look like the ids in
// AllLanguages, such as "en_GB".
struct Device : ILocaleController
{
    Device(std::string language, std::string region) : language(std::move(language)), region(std::move(region)) {}
    std::string LanguageId() const override { return language + "_" + region; }
    std::string Language() const override { return language; }
    std::string Region() const override { return region; }

    std::string language, region;
};

/// Texts of its own in place of the game's.
class LocalizationTables : public testing::Test
{
protected:
    LocalizationTables()
    {
        // `world` is a member and thus built before this body runs, so the data folder is already
        // the one of the test.
        setenv("TENNIS_CONTENT", (Folders::Data() / "content").c_str(), 1);
        // Empty English tables stand ready for all names. Without a file TextTables would log an
        // error, and that would turn up among the reports that the tests count.
        for (const char* table : {"Main", "Club", "Parameters", "Tutorial", "Errors"}) {
            Write(std::string(table) + ".EN", "");
        }
    }
    // Otherwise later tests in the same process would go on looking for the game's texts here.
    ~LocalizationTables() override { unsetenv("TENNIS_CONTENT"); }

    // Writing a table again replaces it, as the constructor's empty ones are replaced in the
    // tests.
    static void Write(const std::string& table, const std::string& texts)
    {
        std::filesystem::path folder = Folders::Data() / "content/localization";
        std::filesystem::create_directories(folder);
        std::ofstream(folder / (table + ".xml")) << "<texts>" << texts << "</texts>";
    }

    TestWorld world;
};

TEST_F(LocalizationTables, AreReadWithTheirEscapes)
{
    // Each "~" becomes a no-break space of its own, "\~" keeps its backslash, and the comment
    // vanishes so that "a" and "b" meet.
    Write("Main.EN", R"(<!-- Calls --><text name="out">Out</text>
        <text name="both">Line\none\'s \"two\"~~ \~ a<!-- unseen -->b</text>)");
    // "later" loses because Main is read before Club. The second `out`, the text without a name
    // and the loose word give one report each, in this order.
    Write("Club.EN", R"(<text name="out">later</text> <text>nameless</text> loose <text name="won">{0} won</text>)");
    EXPECT_EQ(LocalizationManager::Text("both"), "Line\none's \"two\"\u00a0\u00a0 \\~ ab");
    EXPECT_EQ(LocalizationManager::Text("out"), "Out");
    EXPECT_EQ(LocalizationManager::Format("won", "Ann"), "Ann won");
    EXPECT_THAT(world.TakeReports(),
                ElementsAre(HasSubstr("Find duplicate attributes out"), HasSubstr("Node text"), HasSubstr("#text")));
}

TEST_F(LocalizationTables, ABrokenOneIsReportedWithItsPlace)
{
    Write("Errors.EN", "\n<text name='lost'>");
    Write("Main.EN", "<text name='kept'>Kept</text>");
    // The broken table costs its own texts; Main is still read.
    EXPECT_EQ(LocalizationManager::Text("kept"), "Kept");
    EXPECT_THAT(world.TakeReports(), ElementsAre(HasSubstr("Localization XML Parse Error. Line 2 Pos")));
}

TEST_F(LocalizationTables, AMissingTextComesInEnglishAndIsReported)
{
    Write("Main.EN", "<text name='a'>one</text><text name='b'>two</text>");
    Write("Main.DE", "<text name='a'>eins</text>");
    LocalizationManager::SetCurrentLanguage(Language::German);
    EXPECT_EQ(LocalizationManager::Text("a"), "eins");
    EXPECT_EQ(LocalizationManager::Text("b"), "two");
    EXPECT_EQ(LocalizationManager::Text("c"), "c null");
    EXPECT_EQ(LocalizationManager::Text(""), "");
    EXPECT_EQ(LocalizationManager::TextEx("b", false), "two");
    // "b" is reported although English has it. The empty key and the call with `false` add
    // nothing, hence two reports.
    EXPECT_THAT(world.TakeReports(), ElementsAre(HasSubstr("Localization key 'b' not found for DE"),
                                                 HasSubstr("Localization key 'c' not found for DE")));
}

TEST_F(LocalizationTables, NamesNeverBecomeMarkup)
{
    Write("Main.EN", "<text name='pay'>{0} pays {1}</text>");
    // A plain string has its "<" and "&" escaped, while a Markup value goes in as it is and keeps
    // its picture.
    EXPECT_EQ(LocalizationManager::FormatMarkup("pay", "<b>&Co", Markup("<sprite name=coin>")).Source(),
              "&lt;b>&amp;Co pays <sprite name=coin>");
}

TEST(LocalizationManager, BeginsInTheLanguageOfTheDevice)
{
    struct Case
    {
        const char* language;
        const char* region;
        Language expected;
    };
    // The cases go down the steps of GetDefaultLanguage: the full id, the language code twice, the
    // region with its case ignored, and at last nothing that fits.
    for (const Case& c : {
             Case{"en", "GB", Language::EnglishGB},
             Case{"en", "AU", Language::EnglishUS},
             Case{"zh", "CN", Language::ChineseTW},
             Case{"xx", "br", Language::Portuguese},
             Case{"xx", "XX", Language::EnglishUS},
         }) {
        // A new world for each case, since CurrentLanguage would otherwise keep the answer of the
        // first.
        TestWorld world;
        ILocaleController::SetCurrent(std::make_shared<Device>(c.language, c.region));
        EXPECT_EQ(LocalizationManager::CurrentLanguage(), c.expected) << c.language << c.region;
        EXPECT_FALSE(UserPreferences::HasKey("options.language")) << "nobody has chosen";
    }
}

TEST(LocalizationManager, TellsOfAnotherLanguageAndKeepsIt)
{
    TestWorld world;
    int changes = 0;
    Subscription listener = LocalizationManager::LanguageChanged.Add([&] { ++changes; });
    LocalizationManager::SetCurrentLanguage(Language::German);
    EXPECT_EQ(LocalizationManager::Text("general.cancel"), "Abbrechen");
    // The second call with the same language must not reach the listener, so the count stays at 1.
    LocalizationManager::SetCurrentLanguage(Language::German);
    EXPECT_EQ(changes, 1);
    EXPECT_EQ(UserPreferences::GetString("options.language"), "DE");
    // Codes are compared with their case, so this one is unknown and leads to English, not to
    // German.
    UserPreferences::SetString("options.language", "de");
    LocalizationManager::LoadSettings();
    EXPECT_EQ(LocalizationManager::CurrentLanguage(), Language::EnglishUS) << "no such code";
}

TEST(LocalizationManager, Counts)
{
    TestWorld world;
    struct Case
    {
        Language language;
        std::vector<int> counts;
        const char* key;
    };
    // The Russian rows hold the edges: 11, 12 and 14 are teens despite their last digits, 111 and
    // 112 show that hundreds don't matter, and -1 falls to the last form.
    for (const Case& c : {
             Case{Language::Russian, {1, 21, 101}, "x.sg"},
             Case{Language::Russian, {2, 3, 4, 22, 104}, "x.pl2"},
             Case{Language::Russian, {0, 5, 11, 12, 14, 20, 25, 111, 112, -1}, "x.pl1"},
             Case{Language::German, {1}, "x.sg"},
             Case{Language::German, {0, 2, 21}, "x.pl"},
         }) {
        for (int count : c.counts) {
            EXPECT_EQ(LocalizationManager::GetKeyForCount(c.language, "x", count), c.key) << count;
        }
    }
    for (auto [number, ending] :
         {std::pair{1, "st"}, {11, "th"}, {12, "th"}, {13, "th"}, {112, "th"}, {20, "th"}, {122, "nd"}}) {
        EXPECT_EQ(LocalizationManager::GetOrdinalSuffix(number), ending) << number;
    }
    // 7 days of 86'400'000 milliseconds; one less must give no text.
    constexpr int64_t week = 604'800'000;
    EXPECT_EQ(LocalizationManager::TimeSpan(week - 1), "");
    EXPECT_EQ(LocalizationManager::TimeSpan(2 * week), "2 weeks");
    EXPECT_EQ(LocalizationManager::RewardToString(1200, 1), "1\u202f200 coins + 1 gem");
    EXPECT_EQ(LocalizationManager::Number(-1234567), "\u22121\u202f234\u202f567");
}

TEST(LocalizationManager, TellsErrors)
{
    TestWorld world;
    // A number without a name in the enum, so no key fits and each method has to fall back on its
    // general answer.
    auto unknown = static_cast<ErrorCode>(424242);
    EXPECT_EQ(LocalizationManager::Title(unknown), "Error '424242' occured");
    EXPECT_EQ(LocalizationManager::GetErrorAction(unknown), "Ok");
    EXPECT_EQ(LocalizationManager::GetErrorDescription(unknown), LocalizationManager::Text("ErrorMessage.Reload"));
    EXPECT_EQ(LocalizationManager::Title(ErrorCode::TimeOut), LocalizationManager::Text("ErrorCode.TimeOut.Title"));
}

} // namespace
} // namespace Orvanne::Kestrune
