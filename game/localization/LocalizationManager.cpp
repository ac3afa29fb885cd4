/*
 * Looks texts up by key in the tables of the current language, then in the English ones, and
 * builds numbers, counts, rewards and error messages out of them. The language and both sets of
 * tables lie in one State for the process. Lookups call Init first, which reads what is not there
 * yet, so a caller needs no set-up of its own. SetCurrentLanguage drops the tables of the old
 * language, reads the new ones and then tells the listeners; the English ones stay.
 */
#include "game/localization/LocalizationManager.h"

#include "game/core/Grid.h"
#include "game/core/IBugReportService.h"
#include "game/core/TimeUtility.h"
#include "game/core/UserPreferences.h"
#include "game/localization/GamepadGraphics.h"
#include "game/localization/ScriptFonts.h"
#include "game/localization/TextTables.h"
#include "game/terms/ErrorCode.h"
#include "services/ILocaleController.h"

#include <algorithm>
#include <optional>

namespace Orvanne::Kestrune {

namespace {

constexpr const char* LanguagePrefsKey = "options.language";
// Must stay the internal code of EnglishUS: Init compares the current suffix with it to see
// whether one set of tables can serve twice.
constexpr const char* FallbackSuffix = "EN";

struct State
{
    // Empty until CurrentLanguage or SetCurrentLanguage decides it.
    std::optional<Language> language;
    /// Of the current language and of English; none until they are read.
    std::shared_ptr<const TextTables> texts;
    // The same object as `texts` while the language is EnglishUS.
    std::shared_ptr<const TextTables> fallback;
};

State& Current()
{
    static ProcessState<State> state;
    return *state;
}

std::shared_ptr<const TextTables> Load(const std::string& suffix)
{
    return std::make_shared<const TextTables>(TextTables::Load(suffix));
}

// Gives labels the source of the markup, so that a key written on a screen follows the input type
// just as one asked for in code.
struct ScreenTexts final : AuthoredTexts
{
    std::string Find(std::string_view key) const override { return LocalizationManager::TextForInput(key).Source(); }
};

/// To those below this room.
void OfferTexts()
{
    AuthoredTexts::SetCurrent(std::make_shared<ScreenTexts>());
    TimeUtility::SetUnitNames([](std::string_view key) { return LocalizationManager::Text(key); });
}

/// In the current language, else in English.
const std::string* Find(std::string_view key)
{
    // Both pointers are null before this. The result points into the tables, and those of the old
    // language may go when it changes, so callers here copy the text at once or only test the
    // pointer.
    LocalizationManager::Init();
    const std::string* text = Current().texts->Find(key);
    return text ? text : Current().fallback->Find(key);
}

/// "ErrorCode.TimeOut.Title".
const std::string* Find(ErrorCode errorCode, std::string_view ending)
{
    return Find("ErrorCode." + EnumName(errorCode) + std::string(ending));
}

// Ignores the case of ASCII letters; lengths must match as well. The letters go in as unsigned
// char because std::tolower is undefined for negative values other than EOF.
bool IsSame(std::string_view a, std::string_view b)
{
    return std::equal(a.begin(), a.end(), b.begin(), b.end(),
                      [](unsigned char x, unsigned char y) { return std::tolower(x) == std::tolower(y); });
}

} // namespace

std::string LocalizationManager::TextEx(std::string_view key, bool checkExistence)
{
    // An empty key is no mistake: it gives an empty text and no report.
    if (key.empty()) {
        return {};
    }
    Init();
    if (const std::string* text = Current().texts->Find(key)) {
        return *text;
    }
    // Comes before the look into English, so a text that only the translation lacks is reported
    // too.
    if (checkExistence) {
        Grid::BugReporter().SendAutoReport(
            Orvanne::Format("Localization key '{0}' not found for {1}", key, CurrentLanguageSuffix()));
    }
    const std::string* english = Current().fallback->Find(key);
    return english ? *english : std::string(key) + " null";
}

std::string_view LocalizationManager::KeyForInput(std::string_view touch, std::string_view keyboard,
                                                  std::string_view gamepad)
{
    InputType input = ActiveInputType();
    std::string_view key = input == InputType::Gamepad            ? gamepad
                           : input == InputType::KeyboardAndMouse ? keyboard
                                                                  : touch;
    // An empty key for the input in use means that it has no words of its own.
    return key.empty() ? touch : key;
}

Markup LocalizationManager::TextForInput(std::string_view key)
{
    InputType input = ActiveInputType();
    if (input == InputType::Gamepad) {
        // A key that already contains ".gamepad" is looked up as it is, not with a second ending.
        std::string sister = std::string(key) + (key.find(".gamepad") == key.npos ? ".gamepad" : "");
        // Find stays silent, where Text would report each key that has no sister. It also looks
        // into English, so a sister that exists only there still wins over the plain text of the
        // current language.
        if (Find(sister)) {
            return GamepadGraphics::TextWithButtons(sister);
        }
    }
    // A gamepad without a sister text gets here too and ends with the plain key.
    std::string sister = std::string(key) + ".keyboard";
    return Markup(Text(input == InputType::KeyboardAndMouse && Find(sister) ? sister : std::string(key)));
}

std::string LocalizationManager::Number(int64_t value)
{
    // The sign is taken off in unsigned arithmetic, since the lowest int64_t has no positive
    // counterpart and negating it would overflow.
    std::string digits = std::to_string(value < 0 ? 0 - static_cast<uint64_t>(value) : static_cast<uint64_t>(value));
    // Works from the right, so the places still to come don't shift: 1234567 is split at 4, then
    // at 1, and the loop ends with `end` at 1. The condition `end > 3` keeps a separator from
    // standing in front of 284.
    for (size_t end = digits.size(); end > 3; end -= 3) {
        digits.insert(end - 3, "\u202f");
    }
    return value < 0 ? "\u2212" + digits : digits;
}

std::string LocalizationManager::Count(std::string_view keyPrefix, int count)
{
    return Text(GetKeyForCount(CurrentLanguage(), keyPrefix, count));
}

std::string LocalizationManager::GetKeyForCount(Language language, std::string_view keyPrefix, int count)
{
    std::string key(keyPrefix);
    // Outside Russian just 1 is singular; 0 and 21 take ".pl".
    if (language != Language::Russian) {
        return key + (count == 1 ? ".sg" : ".pl");
    }
    // Russian goes by the last digit, except from 10 to 20: 21 gives ".sg", 22 gives ".pl2", while
    // 112 leaves 12 and gives ".pl1". A negative count has a negative or zero digit and ends at
    // ".pl1" as well.
    int digit = count % 10;
    bool isTeen = count % 100 >= 10 && count % 100 <= 20;
    return key + (digit == 1 && !isTeen ? ".sg" : digit >= 2 && digit <= 4 && !isTeen ? ".pl2" : ".pl1");
}

std::string LocalizationManager::GetOrdinalSuffix(int number)
{
    // Numbers with a 1 in the tens take the common ending: 112 / 10 is 11, its last digit is 1, so
    // "nth" is chosen and not "2nd". For 122 the tens are 2, and the digit 2 decides.
    bool isTeen = number / 10 % 10 == 1;
    int digit = isTeen ? 0 : number % 10;
    return Text(digit == 1 ? "ordsfx.1st" : digit == 2 ? "ordsfx.2nd" : digit == 3 ? "ordsfx.3rd" : "ordsfx.nth");
}

std::string LocalizationManager::TimeSpan(int64_t milliseconds)
{
    // Division drops the broken week, so one millisecond less than a week gives 0 and an empty
    // text.
    auto weeks = static_cast<int>(milliseconds / TimeUtility::WeekLength);
    return weeks > 0 ? Orvanne::Format("{0} {1}", weeks, Count("datetime.week", weeks)) : "";
}

std::string LocalizationManager::RewardToString(int coins, int premiumCoins)
{
    std::string text;
    // The name serves as the key prefix for Count: 1200 coins ask for "currency.coins.pl" in
    // English. The " + " is put in only once something stands before it.
    for (auto [count, name] : {std::pair{coins, "currency.coins"}, std::pair{premiumCoins, "currency.premium"}}) {
        if (count != 0) {
            text += Orvanne::Format("{0}{1} {2}", text.empty() ? "" : " + ", Number(count), Count(name, count));
        }
    }
    return text;
}

std::string LocalizationManager::Text(ErrorCode errorCode)
{
    // Looked up without a report, as a code may well have no text of its own; the general text
    // then goes through Text and is reported if it lacks.
    const std::string* text = Find(errorCode, "");
    return text ? *text : Text("ErrorMessage.Title");
}

std::string LocalizationManager::Title(ErrorCode errorCode)
{
    const std::string* title = Find(errorCode, ".Title");
    return title ? *title : Orvanne::Format("Error '{0}' occured", errorCode);
}

std::string LocalizationManager::GetErrorDescription(ErrorCode errorCode)
{
    // The words for Android go before the general description.
    const std::string* description = Find(errorCode, ".Android");
    if (!description) {
        description = Find(errorCode, ".Description");
    }
    return description ? *description : Text("ErrorMessage.Reload");
}

std::string LocalizationManager::GetErrorAction(ErrorCode errorCode)
{
    const std::string* action = Find(errorCode, ".Action");
    return action ? *action : "Ok";
}

Language LocalizationManager::CurrentLanguage()
{
    // Decided once and then kept in the State. A choice made from the device is not stored, so the
    // next start asks the device again unless the player has chosen.
    std::optional<Language>& language = Current().language;
    if (!language) {
        auto stored = UserPreferences::GetString(LanguagePrefsKey);
        language = stored ? StringToLanguage(*stored) : GetDefaultLanguage();
        ScriptFonts::Use(*language);
    }
    return *language;
}

void LocalizationManager::SetCurrentLanguage(Language language, bool isKept)
{
    // Setting the same language again calls no listeners and stores nothing.
    if (Current().language == language) {
        return;
    }
    Current().language = language;
    // Init reads only what is null, so without this the old texts would stay.
    Current().texts = nullptr;
    ScriptFonts::Use(language);
    // Must come before the event: listeners read their texts again at once and need the new
    // tables.
    Init();
    LanguageChanged.Invoke();
    if (isKept) {
        UserPreferences::SetString(LanguagePrefsKey, LanguageToString(language));
        UserPreferences::Save();
    }
}

Language LocalizationManager::GetDefaultLanguage()
{
    const ILocaleController& device = ILocaleController::Current();
    // Gives the language of the first row that fits, or none, so that the three passes below can
    // go from the closest match to the loosest.
    auto first = [](auto fits) {
        auto languages = AllLanguages();
        auto found = std::find_if(languages.begin(), languages.end(), fits);
        return found == languages.end() ? std::nullopt : std::optional(found->Language);
    };
    auto language = first([id = device.LanguageId()](const LanguageInfo& info) { return IsSame(info.Id, id); });
    if (!language) {
        // For "en_AU" no id fits, but the code "en" does, and the first row with it is EnglishUS.
        language = first([code = device.Language()](const LanguageInfo& info) { return IsSame(info.IsoCode, code); });
    }
    if (!language) {
        // Last comes the region: an unknown language in "AR" gets SpanishES.
        language = first([region = device.Region()](const LanguageInfo& info) {
            return std::any_of(info.IsoRegions.begin(), info.IsoRegions.end(),
                               [&](std::string_view own) { return IsSame(own, region); });
        });
    }
    return language.value_or(Language::EnglishUS);
}

void LocalizationManager::LoadSettings()
{
    // Without a stored code the language stays as it is.
    if (auto stored = UserPreferences::GetString(LanguagePrefsKey)) {
        SetCurrentLanguage(StringToLanguage(*stored));
    }
}

Language LocalizationManager::StringToLanguage(std::string_view internalCode)
{
    for (const LanguageInfo& info : AllLanguages()) {
        // Compared to the letter, unlike the names from the device: "de" is not "DE" and ends as
        // EnglishUS.
        if (info.InternalCode == internalCode) {
            return info.Language;
        }
    }
    return Language::EnglishUS;
}

std::string LocalizationManager::LanguageToString(Language language)
{
    for (const LanguageInfo& info : AllLanguages()) {
        if (info.Language == language) {
            return std::string(info.InternalCode);
        }
    }
    return FallbackSuffix;
}

void LocalizationManager::Init()
{
    State& state = Current();
    // English comes first because `texts` may share it. This block runs once per State, and so the
    // texts are offered once.
    if (!state.fallback) {
        state.fallback = Load(FallbackSuffix);
        OfferTexts();
    }
    if (!state.texts) {
        std::string suffix = CurrentLanguageSuffix();
        state.texts = suffix == FallbackSuffix ? state.fallback : Load(suffix);
    }
}

} // namespace Orvanne::Kestrune
