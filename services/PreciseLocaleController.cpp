/*
 * Reads the locale from environment variables and lets ICU fill in what they leave open. Each
 * answer starts from `Device`, which looks at the environment anew, and falls back to
 * `ILocaleController` where ICU gives nothing.
 */
#include "services/PreciseLocaleController.h"

#include <cstdlib>
#include <string_view>
#include <unicode/locid.h>
#include <unicode/ucurr.h>
#include <unicode/unistr.h>

namespace Orvanne::Kestrune {

namespace {

/// "de" alone lives in Germany.
icu::Locale Device()
{
    icu::Locale device = icu::Locale::getUS();
    // The first variable that isn't empty decides, in the order in which POSIX ranks them; an
    // empty one counts as unset.
    for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        std::string_view value = std::getenv(name) ? std::getenv(name) : "";
        if (!value.empty()) {
            // These name no language, so the US locale from above stays: "C.UTF-8" ends as en_US.
            bool isNone = value == "C" || value.starts_with("C.") || value == "POSIX";
            device = isNone ? device : icu::Locale::createCanonical(std::getenv(name));
            break;
        }
    }
    UErrorCode error = U_ZERO_ERROR;
    // Adds the likeliest region where none is given: "fr" gets FR, and from that its currency.
    device.addLikelySubtags(error);
    return device;
}

/// "EUR"; empty where the region has none.
icu::UnicodeString Currency()
{
    // Three letters and the closing zero, which the conversion in the return below relies on.
    char16_t code[4] = {};
    UErrorCode error = U_ZERO_ERROR;
    ucurr_forLocale(Device().getName(), code, 4, &error);
    return U_SUCCESS(error) ? icu::UnicodeString(code) : icu::UnicodeString();
}

std::string Utf8(const icu::UnicodeString& text)
{
    std::string result;
    return text.toUTF8String(result);
}

} // namespace

std::string PreciseLocaleController::LanguageId() const
{
    return Language() + "_" + Region();
}

std::string PreciseLocaleController::Language() const
{
    std::string language = Device().getLanguage();
    return language.empty() ? ILocaleController::Language() : language;
}

std::string PreciseLocaleController::Region() const
{
    std::string region = Device().getCountry();
    return region.empty() ? ILocaleController::Region() : region;
}

std::string PreciseLocaleController::CurrencyCode() const
{
    icu::UnicodeString code = Currency();
    return code.isEmpty() ? ILocaleController::CurrencyCode() : Utf8(code);
}

std::string PreciseLocaleController::CurrencySymbol() const
{
    icu::UnicodeString code = Currency();
    UErrorCode error = U_ZERO_ERROR;
    int32_t length = 0;
    // Where ICU has no symbol it hands back the code itself, with a warning that is no failure.
    // The pointer may thus lead into `code`, which has to live until the text is copied.
    const char16_t* symbol =
        ucurr_getName(code.getTerminatedBuffer(), Device().getName(), UCURR_SYMBOL_NAME, nullptr, &length, &error);
    return code.isEmpty() || U_FAILURE(error) ? ILocaleController::CurrencySymbol() : Utf8({symbol, length});
}

} // namespace Orvanne::Kestrune
